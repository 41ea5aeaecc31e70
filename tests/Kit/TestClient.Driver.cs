using Climbrace.Kit.Screens;

namespace Climbrace.Kit;

public sealed partial class TestClient
{
    /// <summary>Operates this client's UI. While it waits, the whole world steps.</summary>
    public UiDriver Driver => field ??= new(this);
}
