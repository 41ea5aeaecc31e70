/*
 * Registers the game and toolkit templates when the test assembly loads, before any test runs.
 */
using System.Runtime.CompilerServices;
using Climbrace.Game;

namespace Climbrace.Toolkit.Tests;

internal static class Setup
{
    [ModuleInitializer]
    internal static void RegisterTemplates()
    {
        GameTemplates.Register();
        ToolkitTemplates.Register();
    }
}
