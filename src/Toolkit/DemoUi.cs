namespace Climbrace.Toolkit;

/// <summary>Builders that the demo scenes share.</summary>
public static class DemoUi
{
    /// <summary>A canvas with a title and a button that returns to the list of demos.</summary>
    public static Canvas Screen(string pTitle, params ReadOnlySpan<INode> pChildren) => Ui.Canvas(Theme.MainCanvas,
    [
        .. pChildren,
        Ui.Ribbon("Title", width: 440, Ui.Text("Text", pTitle, Theme.Heading)).Anchor(.5f, 1).At(0, -56),
        Ui.BackButton(() => Scenes.Load(ToolkitTemplates.cListScene)).Anchor(0, 1).At(64, -56),
        Ui.Group(Theme.PopupLayer).Stretch(),
    ]);

    /// <summary>Named after its caption.</summary>
    public static Button Button(string pCaption, Action pClick, float pWidth = Theme.ButtonWidth) =>
        Ui.ColorButton(pCaption, ButtonColor.Blue, pWidth, Theme.TouchTarget, pClick,
            Ui.Text("Label", pCaption, Theme.Label).Stretch(12, 12, 12, 0).ShrinkToFit());

    /// <summary>Up to three buttons side by side. Row 0 is at the bottom of the screen.</summary>
    public static INode ButtonRow(int pRow, params (string Caption, Action Click)[] pButtons) =>
        Ui.Row("Buttons", spacing: 8, [.. pButtons.Select(button => Button(button.Caption, button.Click, pWidth: 218))])
            .Anchor(.5f, 0).At(0, 64 + pRow * 96);

    /// <summary>A chequered ground, 24 units square around the origin.</summary>
    public static SceneObject Ground()
    {
        const int tilesPerSide = 12;
        const float tileSize = 2;
        return new("Ground", Ui.Repeat<INode>(tilesPerSide * tilesPerSide, i =>
        {
            var (row, column) = Math.DivRem(i, tilesPerSide);
            var tile = new SceneObject("Tile").With(new MeshRenderer { Size = new(tileSize), Order = -1 })
                .Tinted((row + column) % 2 == 0 ? "#8fd16a" : "#76b957");
            tile.Transform.LocalEuler = new(90, 0, 0);
            return tile.At((column + .5f - tilesPerSide / 2) * tileSize, 0, (row + .5f - tilesPerSide / 2) * tileSize);
        }));
    }

    /// <summary>A sprite that stands upright on its object's position, two units high.</summary>
    public static SceneObject Marker(string pName, string pSprite)
    {
        var sprite = Ui.SpriteAt(pSprite)!;
        return new(pName, new SceneObject("Sprite").With(new SpriteRenderer { Sprite = sprite })
            .Scaled(2 * Sprite.PixelsPerUnit / sprite.Size.Y).At(0, 1));
    }
}
