namespace Climbrace.Rules.Sim;

/// <summary>A part of the simulation that can save a snapshot and restore it.</summary>
public interface IVuzaBackup
{
    void Backup();
    void LoadBackup();
}
