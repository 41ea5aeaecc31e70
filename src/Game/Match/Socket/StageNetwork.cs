using Climbrace.Game.Battle;

namespace Climbrace.Game.Match;

/// <summary>Selects the match protocol: online through the stage server, or a local tutorial match.</summary>
public sealed class StageNetwork : Component
{
    public enum ProtocolType { Local, Photon, Vozer }

    public Stage vStage = null!;

    /// <summary>The stage may change this, but only before this component is created.</summary>
    public ProtocolType vProtocolType = ProtocolType.Photon;

    /// <summary>Both protocol objects are inactive until one is selected.</summary>
    public StageLocalProtocol vLocalProtocol = null!;
    public StageVozerProtocol vVozerProtocol = null!;

    public int vRandomSeed = -1;

    public StageProtocol? aVuzaProtocol { get; private set; }

    private bool mIsInited;

    protected override void OnCreate()
    {
        this.CheckLinks([vStage, vLocalProtocol, vVozerProtocol]);
        InitProtocol();
    }

    /// <summary>Activates the selected protocol. Later calls do nothing.</summary>
    public void InitProtocol()
    {
        if (mIsInited)
            return;
        mIsInited = true;
        aVuzaProtocol = vProtocolType switch
        {
            ProtocolType.Local => vLocalProtocol,
            ProtocolType.Vozer => vVozerProtocol,
            _ => null,
        };
        vLocalProtocol.Object.Active = vProtocolType == ProtocolType.Local;
        vVozerProtocol.Object.Active = vProtocolType == ProtocolType.Vozer;
    }
}
