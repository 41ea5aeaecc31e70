using Climbrace.Game.Characters;

namespace Climbrace.Game.Presentation;

/// <summary>Shows a character model inside a canvas, where it is drawn in tree order like any image.</summary>
public sealed class UiCharacter : Component
{
    /// <summary>Converts the model's world units to canvas units and turns it towards the viewer.</summary>
    public Transform vModelRoot = null!;

    /// <summary>The skin to show on creation, if any.</summary>
    public string vSkin = "";

    public SceneObject? aModel { get; private set; }

    public Animator? aAnimator => aModel?.Get<Animator>();

    protected override void OnCreate()
    {
        this.CheckLinks([vModelRoot]);
        if (vSkin != "" && aModel is null)
            Show(vSkin);
    }

    /// <summary>Shows the lobby model of a skin, such as "Runner_1".</summary>
    public void Show(string pSkin) => _Replace(Scenes.Place(CharacterTemplates.Lobby(pSkin), vModelRoot).Object);

    /// <summary>Shows an instance of a model template, or nothing for a null key.</summary>
    public void Show(AssetKey? pModelKey) =>
        _Replace(AssetManager.get.InstantiateChildObject(pModelKey, vModelRoot)?.Object);

    private void _Replace(SceneObject? pModel)
    {
        if (aModel is not null)
            Scenes.Destroy(aModel);
        aModel = pModel;
        aModel?.Layer = Object.Layer;
    }
}
