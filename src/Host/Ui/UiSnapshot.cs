/*
 * Duplicates the visible part of a UI tree as new objects that hold only the component kinds
 * AddCopy knows. Of creates a single component first, because the recursive Copy collects the
 * retained sprites in that component's list, and then attaches it to the copied root. Destroying
 * that component therefore gives the sprites back.
 */
namespace Climbrace.Host;

/// <summary>Marks an inert copy of a UI tree, which can be animated after the original is gone.</summary>
public sealed class UiSnapshot : Component
{
    // The original may release its downloaded images while the copy still shows them.
    private readonly List<Sprite> _retained = [];

    /// <summary>Copies the images, texts, masks and opacity of a tree, even if its root is inactive.</summary>
    public static UiSnapshot Of(UiRect root)
    {
        var snapshot = new UiSnapshot();
        return snapshot.Copy(root).With(snapshot);
    }

    protected override void OnDestroy() => _retained.ForEach(sprite => sprite.Release());

    private SceneObject Copy(UiRect source)
    {
        var original = source.Transform;
        var copy = Ui.Group("Snapshot");
        copy.Layer = original.Object.Layer;
        copy.Transform.Rect!.CopyFrom(source);
        copy.Transform.LocalScale = original.LocalScale;
        copy.Transform.LocalRotation = original.LocalRotation;
        // Enabled is not carried over, so a disabled component has to be skipped here or it could
        // show up in the copy.
        foreach (var component in original.Object.Components)
            if (component.Enabled)
                AddCopy(copy, component);
        // Skipping an inactive child drops its whole subtree.
        foreach (var child in original.Children)
            if (child is { Object.Active: true, Rect: { } rect })
                copy.WithChildren(Copy(rect));
        return copy;
    }

    private void AddCopy(SceneObject target, Component source)
    {
        // Each image adds its own Retain and list entry, matched by one Release in OnDestroy. A
        // sprite shown by two images is thus retained twice and released twice.
        if (source is Image { Sprite: { Bitmap: not null } bitmap })
        {
            bitmap.Retain();
            _retained.Add(bitmap);
        }

        // Other components, such as Button, yield null and are dropped, which keeps the copy
        // inert. Variant goes along with Sprite, so a button copied while pressed keeps its
        // "-pressed" image.
        Component? copy = source switch
        {
            Image image => new Image
            {
                Sprite = image.Sprite,
                Variant = image.Variant,
                Color = image.Color,
                Material = image.Material,
                Fill = image.Fill,
                FillAmount = image.FillAmount,
                IsTile = image.IsTile,
            },
            Text text => CopyText(text),
            SolidGraphic solid => new SolidGraphic { Color = solid.Color },
            TextOutline outline => new TextOutline { Color = outline.Color, Distance = outline.Distance },
            TextShadow shadow =>
                new TextShadow { Color = shadow.Color, Distance = shadow.Distance, Width = shadow.Width },
            CanvasGroup group => new CanvasGroup { Alpha = group.Alpha },
            Mask => new Mask(),
            _ => null,
        };
        if (copy is not null)
            target.Add(copy);
    }

    private static Text CopyText(Text source)
    {
        var copy = new Text
        {
            Color = source.Color,
            FontSize = source.FontSize,
            MinFontSize = source.MinFontSize,
            Alignment = source.Alignment,
            LineSpacing = source.LineSpacing,
            IsPlain = source.IsPlain,
            IsSingleLine = source.IsSingleLine,
        };
        copy.Write(source.Value);
        return copy;
    }
}
