namespace Climbrace.Toolkit;

/// <summary>Shows the graphics device and the memory sizes in its object's text.</summary>
public sealed class SysInfoLabel : Component
{
    protected override void OnStart()
    {
        string device = Hardware.Graphics.DeviceName;
        if (Object.Get<Text>() is { } label)
            label.Write($"{device}\n{Hardware.GraphicsMegabytes} MB VRAM\n{Hardware.SystemMegabytes} MB SRAM");
        else
            Log.Error($"can't find mLabel - {this}");
    }
}

/// <summary>Describes the device and its display in its object's text.</summary>
public sealed class Test_DeviceInfo : Component
{
    protected override void OnCreate()
    {
        var graphics = Hardware.Graphics;
        string resolution = $"{graphics.DisplayWidth} x {graphics.DisplayHeight} @ {graphics.RefreshRate}Hz";
        string description = $"Gpu ={graphics.DeviceName}/  DeviceName ={Hardware.Model}"
            + $"/   Ram ={Hardware.SystemMegabytes}/   ShaderLevel ={graphics.ShaderLevel}/   resolution ={resolution}";
        Object.Get<Text>()?.Write(description);
    }
}
