using System.Net.Sockets;
using Climbrace.Backend;

try
{
    var options = Options.Read(args);
    await using var servers = await LocalServers.Start(options);
    Console.WriteLine($"requests {servers.Address} stage {servers.StageAddress}");
    await Task.WhenAny(servers.WaitForEnd(), options.IsAttached ? Console.OpenStandardInput().CopyToAsync(Stream.Null) : Task.Delay(Timeout.Infinite));
    return 0;
}
catch (Exception mistake) when (mistake is FormatException or ArgumentException or IOException or InvalidDataException or SocketException)
{
    Console.Error.WriteLine(mistake.Message); // a wrong option, an unknown map, a broken sheet, a port that is taken
    return 2;
}
