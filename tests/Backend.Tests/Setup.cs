/*
 * Registers the game's templates when the test assembly is initialized.
 */
using System.Runtime.CompilerServices;
using Climbrace.Game;

namespace Climbrace.Backend.Tests;

internal static class Setup
{
    [ModuleInitializer]
    internal static void RegisterTemplates() => GameTemplates.Register();
}
