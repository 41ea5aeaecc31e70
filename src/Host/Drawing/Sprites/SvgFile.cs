/*
 * Turns SVG markup held in memory into drawing calls on a Skia canvas, and lists the bounds and
 * slices of what can be drawn. Headers come from a forward scan of the markup, while drawing loads
 * the whole tree and walks it recursively. On the way down, each element changes the canvas matrix
 * and its own copy of the inherited style, then becomes a path that is filled and stroked. Colours
 * pass through the variable palette, and gradients are looked up by id once a shape's outline is
 * known, because their coordinates may depend on its bounds.
 */
using System.Globalization;
using System.Xml;
using System.Xml.Linq;
using SkiaSharp;

namespace Climbrace.Host;

/// <summary>
/// Reads and draws an SVG file and its symbols. Supports the subset used by flat art: shapes, groups, transforms,
/// gradients, opacity and CSS colour variables.
/// </summary>
internal sealed class SvgFile(string path, byte[] bytes)
{
    /// <summary>The metadata of a symbol, or of the whole file if the name is empty.</summary>
    public readonly record struct Header(string Name, RectF Bounds, Edges? Slices);

    private static readonly char[] Separators = [' ', ',', '\n', '\r', '\t'];

    // Definitions and metadata, which are not drawn directly.
    private static readonly string[] SkippedElements =
        ["style", "defs", "title", "desc", "metadata", "symbol", "linearGradient", "radialGradient"];

    public List<Header> ReadHeaders()
    {
        List<Header> headers = [];
        using var reader = XmlReader.Create(
            new MemoryStream(bytes), new() { IgnoreWhitespace = true, IgnoreComments = true });
        while (reader.Read())
        {
            if (reader.NodeType != XmlNodeType.Element || reader.LocalName is not ("svg" or "symbol")
                || reader.GetAttribute("viewBox") is not { } viewBox)
                continue;
            // Needs four numbers: left, top, width and height. The y axis is flipped, so "0 10 40
            // 20", which spans 10 to 30 downwards, gets y = -10 - 20 = -30 and spans -30 to -10
            // upwards.
            float[] box = Numbers(viewBox);
            // Without the attribute the header has null slices. With it, there must be at least
            // four numbers, or the indexing below throws.
            float[]? edges = reader.GetAttribute("data-slice") is { } slices ? Numbers(slices) : null;
            headers.Add(new(
                reader.LocalName == "svg" ? "" : reader.GetAttribute("id") ?? "",
                new(box[0], -box[1] - box[3], box[2], box[3]),
                edges is null ? null : new(edges[0], edges[1], edges[2], edges[3])));
        }
        return headers;
    }

    /// <summary>Draws a symbol, or the whole file for an empty name, in SVG coordinates. Thread-safe.</summary>
    public void Draw(string name, SKCanvas canvas)
    {
        // Every call parses its own tree and keeps its state in its own Drawing, so concurrent
        // calls share only the bytes, which are just read.
        var root = XElement.Load(new MemoryStream(bytes));
        // Only direct children of the root are searched, and an unknown name throws.
        var symbol = name == ""
            ? root
            : root.Elements().First(item => item.Name.LocalName == "symbol" && (string?)item.Attribute("id") == name);
        var drawing = new Drawing(canvas, path, root, symbol);
        // The explicit constructor call matters: default(Style) would skip the field initialisers
        // and leave Fill null and StrokeWidth 0.
        foreach (var item in symbol.Elements())
            drawing.Draw(item, new Style());
    }

    /// <summary>
    /// Commas and white space may be mixed, since empty pieces are dropped: "1, 2 3" gives 1, 2, 3.
    /// Numbers must be separated; a piece that is not a number throws.
    /// </summary>
    private static float[] Numbers(string text) =>
        [.. text.Split(Separators, StringSplitOptions.RemoveEmptyEntries).Select(Number)];

    /// <summary>
    /// Percentages become fractions through one recursive call, so "50%" gives 0.5, and "12px"
    /// gives 12. The invariant culture keeps the decimal point working under any system language.
    /// </summary>
    private static float Number(string text) => text.EndsWith('%')
        ? Number(text[..^1]) / 100
        : float.Parse(text.EndsWith("px") ? text[..^2] : text, CultureInfo.InvariantCulture);

    /// <summary>The presentation attributes that children inherit.</summary>
    private record struct Style()
    {
        /// <summary>
        /// These initial values apply until an element or one of its ancestors sets the property.
        /// </summary>
        public string Fill = "#000";
        public string Stroke = "none";
        public float StrokeWidth = 1;
        public float FillOpacity = 1;
        public float StrokeOpacity = 1;
        public SKStrokeCap Cap;
        public SKStrokeJoin Join;
        public float[]? Dashes;
        public bool IsEvenOdd;

        /// <summary>
        /// Names without a case are ignored, so callers can pass every attribute, including
        /// geometry such as "cx" or "d". Element opacity is not handled here because it must not be
        /// inherited.
        /// </summary>
        public void Read(string name, string value)
        {
            switch (name)
            {
                case "fill": Fill = value; break;
                case "stroke": Stroke = value; break;
                case "stroke-width": StrokeWidth = Number(value); break;
                case "fill-opacity": FillOpacity = Number(value); break;
                case "stroke-opacity": StrokeOpacity = Number(value); break;
                case "stroke-linecap": Cap = ParseCap(value); break;
                case "stroke-linejoin": Join = ParseJoin(value); break;
                // "none" has to clear the array, as the element may have inherited dashes from its
                // group.
                case "stroke-dasharray": Dashes = value == "none" ? null : Numbers(value); break;
                case "fill-rule": IsEvenOdd = value == "evenodd"; break;
            }
        }

        private static SKStrokeCap ParseCap(string value) => value switch
        {
            "round" => SKStrokeCap.Round,
            "square" => SKStrokeCap.Square,
            _ => SKStrokeCap.Butt,
        };

        private static SKStrokeJoin ParseJoin(string value) => value switch
        {
            "round" => SKStrokeJoin.Round,
            "bevel" => SKStrokeJoin.Bevel,
            _ => SKStrokeJoin.Miter,
        };
    }

    private sealed class Drawing(SKCanvas canvas, string path, XElement root, XElement symbol)
    {
        private readonly Dictionary<string, string> _variables = ReadVariables(root);

        /// <summary>
        /// The style is passed by value, so changes made here reach the element's descendants but
        /// not its siblings.
        /// </summary>
        public void Draw(XElement item, Style style)
        {
            string kind = item.Name.LocalName;
            // Elements in a namespace other than the root's, such as an editor's private data, are
            // skipped without a warning.
            if (SkippedElements.Contains(kind) || item.Name.Namespace != root.Name.Namespace)
                return;

            float opacity = 1;
            // The count is kept because a layer may be pushed on top of this save; restoring to it
            // undoes both.
            int saved = canvas.Save();
            // Attributes apply in document order, so if an attribute and a style rule set the same
            // property, the later one wins.
            foreach (var attribute in item.Attributes())
                switch (attribute.Name.LocalName)
                {
                    case "transform": Transform(attribute.Value); break;
                    case "opacity": opacity = Number(attribute.Value); break;
                    case "style":
                        // The pattern accepts only pieces with exactly one colon, which also drops
                        // the empty piece after a trailing semicolon.
                        foreach (string rule in attribute.Value.Split(';'))
                            if (rule.Split(':') is [var name, var value])
                                if (name.Trim() == "opacity")
                                    opacity = Number(value.Trim());
                                else
                                    style.Read(name.Trim(), value.Trim());
                        break;
                    default: style.Read(attribute.Name.LocalName, attribute.Value); break;
                }

            // Overlapping shapes must be composited in a layer to fade evenly.
            if (opacity < 1 && (kind == "g" || style.Fill != "none" && style.Stroke != "none"))
            {
                // Only the alpha of this paint matters: it scales the finished layer when the
                // canvas is restored. A shape with just a fill or just a stroke needs no layer and
                // takes the opacity in its paint instead.
                using var layer = new SKPaint { ColorF = new(0, 0, 0, opacity) };
                canvas.SaveLayer(layer);
                // The layer now carries the opacity. Applying it to the shape as well would turn
                // 0.5 into 0.25.
                opacity = 1;
            }

            if (kind == "g")
                foreach (var member in item.Elements())
                    Draw(member, style);
            else if (Outline(item, kind) is { } shape)
                using (shape)
                    Draw(shape, style, opacity);
            else
                Log.Warning($"{path}: <{kind}> is not drawn");
            canvas.RestoreToCount(saved);
        }

        /// <summary>
        /// Fills first, so that the stroke lies on top. Both steps share one paint, which is
        /// switched to stroking only after the fill is drawn.
        /// </summary>
        private void Draw(SKPath shape, in Style style, float opacity)
        {
            using var paint = new SKPaint { IsAntialias = true };
            if (style.IsEvenOdd)
                shape.FillType = SKPathFillType.EvenOdd;
            if (style.Fill != "none")
            {
                ApplyPaint(paint, style.Fill, style.FillOpacity * opacity, shape);
                canvas.DrawPath(shape, paint);
            }
            // Skia draws a stroke of width 0 as a hairline, whereas in SVG it is invisible.
            if (style.Stroke == "none" || style.StrokeWidth <= 0)
                return;

            ApplyPaint(paint, style.Stroke, style.StrokeOpacity * opacity, shape);
            paint.Style = SKPaintStyle.Stroke;
            paint.StrokeWidth = style.StrokeWidth;
            paint.StrokeCap = style.Cap;
            paint.StrokeJoin = style.Join;
            // Skia needs an even number of lengths, so an odd list is repeated as SVG prescribes:
            // "4 2 1" becomes 4 2 1 4 2 1.
            using var dashes = style.Dashes is { } lengths
                ? SKPathEffect.CreateDash(lengths.Length % 2 == 0 ? lengths : [.. lengths, .. lengths], 0)
                : null;
            paint.PathEffect = dashes;
            canvas.DrawPath(shape, paint);
        }

        private static SKPath? Outline(XElement item, string kind)
        {
            // Data that Skia cannot parse gives null, and the caller then logs the same warning as
            // for an unsupported element.
            if (kind == "path")
                return SKPath.ParseSvgPathData(item.Attribute("d")?.Value ?? "");

            using var path = new SKPathBuilder();
            switch (kind)
            {
                case "circle": path.AddCircle(Read("cx"), Read("cy"), Read("r")); break;
                case "ellipse":
                    var radius = new SKSize(Read("rx"), Read("ry"));
                    // SVG gives the centre, Skia wants a box: cx 10 and rx 4 give a left edge of 6
                    // and a width of 8.
                    var corner = new SKPoint(Read("cx") - radius.Width, Read("cy") - radius.Height);
                    path.AddOval(SKRect.Create(corner, radius + radius));
                    break;
                case "rect":
                    // Each radius falls back to the other, so rx="4" alone rounds both ways by 4,
                    // and with neither the corners stay square.
                    float radiusX = Read("rx", Read("ry"));
                    float radiusY = Read("ry", radiusX);
                    path.AddRoundRect(
                        SKRect.Create(Read("x"), Read("y"), Read("width"), Read("height")), radiusX, radiusY);
                    break;
                case "line":
                    path.MoveTo(Read("x1"), Read("y1"));
                    path.LineTo(Read("x2"), Read("y2"));
                    break;
                case "polygon" or "polyline":
                    // The coordinates must come in pairs; an odd count throws at the last chunk.
                    // Only a polygon is closed.
                    float[] points = Numbers(item.Attribute("points")?.Value ?? "");
                    path.AddPoly([.. points.Chunk(2).Select(pair => new SKPoint(pair[0], pair[1]))], kind == "polygon");
                    break;
                default: return null;
            }
            // The path now belongs to the caller, which disposes it after drawing.
            return path.Detach();

            float Read(string name, float defaultValue = 0) => Drawing.Read(item, name, defaultValue);
        }

        private void Transform(string text)
        {
            // "translate(10 5) scale(2)" splits into "translate(10 5" and "scale(2". Each call
            // acts inside the previous ones, so the last listed reaches the points first: (1, 1)
            // becomes (2, 2), then (12, 7).
            foreach (string call in text.Split(
                ')', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
            {
                int open = call.IndexOf('(');
                float[] v = Numbers(call[(open + 1)..]);
                // Commas are trimmed because one may separate two transforms and then ends up
                // before the next name.
                switch (call[..open].Trim(' ', ','))
                {
                    case "translate": canvas.Translate(v[0], v.Length > 1 ? v[1] : 0); break;
                    case "scale": canvas.Scale(v[0], v.Length > 1 ? v[1] : v[0]); break;
                    case "rotate" when v.Length == 3: canvas.RotateDegrees(v[0], v[1], v[2]); break;
                    case "rotate": canvas.RotateDegrees(v[0]); break;
                    case "skewX": canvas.Skew(MathF.Tan(float.DegreesToRadians(v[0])), 0); break;
                    case "skewY": canvas.Skew(0, MathF.Tan(float.DegreesToRadians(v[0]))); break;
                    // SVG lists the matrix by columns, while SKMatrix takes rows, hence the order
                    // 0, 2, 4, 1, 3, 5.
                    case "matrix": canvas.Concat(new SKMatrix(v[0], v[2], v[4], v[1], v[3], v[5], 0, 0, 1)); break;
                }
            }
        }

        private void ApplyPaint(SKPaint paint, string text, float opacity, SKPath shape)
        {
            text = Resolve(text);
            // The stroke reuses the fill's paint, so a gradient left from the fill would otherwise
            // override a plain stroke colour.
            paint.Shader = null;
            if (!text.StartsWith("url("))
            {
                paint.Color = Parse(text, opacity);
                return;
            }

            // Accepts url(#id) with or without quotes around the reference.
            string id = text[(text.IndexOf('#') + 1)..].TrimEnd(')', '"', '\'');
            // The symbol's own descendants come first, so its gradient wins over one with the same
            // id elsewhere in the file.
            var gradient = symbol.Descendants().Concat(root.Descendants())
                .FirstOrDefault(item => (string?)item.Attribute("id") == id);
            if (gradient is null)
                Log.Warning($"{path}: no gradient {id}");
            // With a shader, only the paint's alpha counts and fades the whole gradient. Without a
            // matching gradient, the shape is drawn in black.
            paint.Color = SKColors.Black.WithAlpha((byte)MathF.Round(255 * opacity));
            using var shader = gradient is null ? null : Gradient(gradient, shape);
            paint.Shader = shader;
        }

        private SKShader Gradient(XElement gradient, SKPath shape)
        {
            XElement[] stops = [.. gradient.Elements().Where(item => item.Name.LocalName == "stop")];
            SKColor[] colors = [.. stops.Select(StopColor)];
            // Runs parallel to the colours, one offset per stop; "50%" and ".5" mean the same.
            float[] offsets = [.. stops.Select(stop => Read(stop, "offset", 0))];

            // By default, gradient coordinates are fractions of the shape's bounds.
            var box = shape.TightBounds;
            // The matrix maps the unit square onto the bounds: with left 10 and width 40, x = 0.5
            // lands at 30.
            var matrix = (string?)gradient.Attribute("gradientUnits") == "userSpaceOnUse" ? SKMatrix.Identity
                : new SKMatrix(box.Width, 0, box.Left, 0, box.Height, box.Top, 0, 0, 1);
            return gradient.Name.LocalName == "linearGradient"
                ? SKShader.CreateLinearGradient(
                    Point("x1", "y1", 0, 0), Point("x2", "y2", 1, 0), colors, offsets, SKShaderTileMode.Clamp, matrix)
                : SKShader.CreateRadialGradient(Point("cx", "cy", .5f, .5f), Read(gradient, "r", .5f), colors,
                    offsets, SKShaderTileMode.Clamp, matrix);

            SKColor StopColor(XElement stop) =>
                Parse(Resolve((string?)stop.Attribute("stop-color") ?? "#000"), Read(stop, "stop-opacity", 1));

            SKPoint Point(string x, string y, float defaultX, float defaultY) =>
                new(Read(gradient, x, defaultX), Read(gradient, y, defaultY));
        }

        private static float Read(XElement item, string name, float defaultValue) =>
            item.Attribute(name) is { } value ? Number(value.Value) : defaultValue;

        private string Resolve(string text)
        {
            // Cuts "var(--ink)" down to the key "--ink". The lookup is a single step, so a value
            // that is itself a var() is not followed, and an unknown variable throws.
            if (!text.StartsWith("var("))
                return text;
            return _variables.GetValueOrDefault(text[4..^1].Trim())
                ?? throw new InvalidDataException($"{path}: {text} has no value");
        }

        private SKColor Parse(string text, float opacity)
        {
            // Colour names are not parsed. A failed parse leaves red, green and blue at zero,
            // which is already right for "black", so only other texts are logged.
            if (!SKColor.TryParse(text, out var color) && text != "black")
                Log.Warning($"{path}: {text} is not a colour");
            // The opacity, from 0 to 1, replaces any alpha in the text; 0.5 gives 127.5, rounded
            // to 128.
            return color.WithAlpha((byte)MathF.Round(255 * opacity));
        }

        /// <summary>The palette: <c>:root { --ink: #43283f; }</c>.</summary>
        private static Dictionary<string, string> ReadVariables(XElement root)
        {
            // Selectors are ignored: splitting at braces and semicolons leaves pieces such as
            // ":root" and "--ink: #43283f", and only those starting with two hyphens count. A
            // later declaration of the same name replaces the earlier one.
            var values = new Dictionary<string, string>();
            foreach (var style in root.Elements().Where(item => item.Name.LocalName == "style"))
                foreach (string rule in style.Value.Split(['{', '}', ';']))
                    if (rule.Trim() is ['-', '-', ..] line && line.Split(':') is [var name, var value])
                        values[name.Trim()] = value.Trim();
            return values;
        }
    }
}
