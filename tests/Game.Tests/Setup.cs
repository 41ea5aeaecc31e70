/*
 * Registers the game's templates when the test assembly is initialised, before its tests use them.
 */
using System.Runtime.CompilerServices;

namespace Climbrace.Game.Tests;

internal static class Setup
{
    [ModuleInitializer]
    internal static void RegisterTemplates() => GameTemplates.Register();
}
