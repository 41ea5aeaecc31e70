using Climbrace.Game.Battle;

namespace Climbrace.Game.Match;

/// <summary>Chooses how a match is played: over the stage server, or as a training against a recorded rival.</summary>
public sealed class StageNetwork : Component
{
    public enum ProtocolType { Local, Photon, Vozer }

    public Stage vStage = null!;

    /// <summary>The stage may choose another one, but only before this component wakes.</summary>
    public ProtocolType vProtocolType = ProtocolType.Photon;

    /// <summary>Their objects sleep until one of them is chosen.</summary>
    public StageLocalProtocol vLocalProtocol = null!;
    public StageVozerProtocol vVozerProtocol = null!;

    /// <summary>The seed of the match.</summary>
    public int vRandomSeed = -1;

    public StageProtocol? aVuzaProtocol { get; private set; }

    private bool mIsInited;

    protected override void OnCreate()
    {
        this.CheckLinks([vStage, vLocalProtocol, vVozerProtocol]);
        InitProtocol();
    }

    /// <summary>Works once.</summary>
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
