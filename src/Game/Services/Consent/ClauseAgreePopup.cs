using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Services;

/// <summary>The Korean terms of service and privacy policy. The loading scene shows it and polls the answer.</summary>
public sealed class ClauseAgreePopup : Component
{
    /// <summary>The popup's row for one document.</summary>
    public sealed class ClauseAgreeData
    {
        /// <summary>The tick that shows the player's consent.</summary>
        public SceneObject vButtonChk = null!;

        public void SetCheckActive(bool pIsActive) => vButtonChk.Active = pIsActive;
    }

    // The agree button in its two forms.
    public SceneObject buttonEnable = null!;
    public SceneObject buttonDisable = null!;

    public readonly ClauseAgreeData vServiceInfo = new();
    public readonly ClauseAgreeData vPrivateInfo = new();

    private bool mAgreeEula;
    private bool mAgreePlicy;
    private bool mIsAllAgree;

    protected override void OnCreate() =>
        this.CheckLinks([buttonEnable, buttonDisable, vServiceInfo.vButtonChk, vPrivateInfo.vButtonChk]);

    public void Init()
    {
        Object.Active = true;
        ChkButtonStatus();
    }

    /// <summary>Whether the player has ticked both boxes and pressed the agree button.</summary>
    public bool IsAllAgree() => mIsAllAgree;

    /// <summary>Whether both boxes are ticked.</summary>
    public bool IsAllAgreeAuto() => mAgreeEula && mAgreePlicy;

    /// <summary>The handler of all buttons, which pass the name of their action.</summary>
    public void ButtonAction(string type)
    {
        switch (type)
        {
            case "ChkEula": mAgreeEula = !mAgreeEula; break;
            case "ChkPlicy": mAgreePlicy = !mAgreePlicy; break;
            case "AgreeNPlay": mIsAllAgree |= IsAllAgreeAuto(); break;
            case "DetailEula": ServerAddress.OpenInBrowser(GameConfig.get.aOrvexSoftwareURL); break;
            case "DetailPlicy": ServerAddress.OpenInBrowser(GameConfig.get.aOrvexPrivacySummaryURL); break;
        }
        ChkButtonStatus();
    }

    public void ChkButtonStatus()
    {
        vServiceInfo.SetCheckActive(mAgreeEula);
        vPrivateInfo.SetCheckActive(mAgreePlicy);
        buttonEnable.Active = IsAllAgreeAuto();
        buttonDisable.Active = !IsAllAgreeAuto();
    }
}
