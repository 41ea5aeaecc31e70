namespace Climbrace.Rules.Data;

/// <summary>The kind of a reward or of a price.</summary>
public enum GIFT_TYPE { GOLD, DIAMOND, ACCESSARY, PACKAGE, CHARACTER, BOX, Cash }
