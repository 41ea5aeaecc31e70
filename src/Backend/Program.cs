using Climbrace.Backend;
using Climbrace.Game;

Options options;
try
{
    options = Options.Read(args);
}
catch (FormatException mistake)
{
    Console.Error.WriteLine(mistake.Message);
    return 2;
}

GameTemplates.Register(); // the sheets name templates
await using var servers = await LocalServers.Start(options);
Console.WriteLine($"requests {servers.Address} stage {servers.StageAddress}");
await servers.WaitForEnd();
return 0;
