/*
 * Registers the game's templates when the test assembly's module is initialised, before its tests
 * run.
 */
using System.Runtime.CompilerServices;

namespace Climbrace.Journey.Tests;

internal static class Setup
{
    [ModuleInitializer]
    internal static void RegisterTemplates() => GameTemplates.Register();
}
