using System.Net.Sockets;
using Climbrace.Backend;
using Climbrace.Game;

GameTemplates.Register(); // the sheets name templates
try
{
    await using var servers = await LocalServers.Start(Options.Read(args));
    Console.WriteLine($"requests {servers.Address} stage {servers.StageAddress}");
    await servers.WaitForEnd();
    return 0;
}
catch (Exception mistake) when (mistake is FormatException or ArgumentException or IOException or SocketException)
{
    Console.Error.WriteLine(mistake.Message); // a wrong option, an unknown map, a port that is taken
    return 2;
}
