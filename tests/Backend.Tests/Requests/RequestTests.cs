/*
 * Gives each test its own server and player, since xUnit creates the class anew for every test and
 * disposes of it afterwards. Property initializers run before the constructor, so Server is ready
 * when Ann is added.
 */
using Climbrace.Kit;
using Climbrace.Rules.Data;
using Climbrace.Rules.Protocol;

namespace Climbrace.Backend.Tests.Requests;

/// <summary>Base of the tests that begin with a new server and one new player, Ann.</summary>
public abstract class RequestTests : IDisposable
{
    protected const int StartGold = 1500;
    protected const int StartDiamonds = 30;

    protected RequestTests()
    {
        Ann = Server.AddPlayer();
        // Brings the balance to 30 whatever the configured start is.
        Ann.Grant(diamond: StartDiamonds - GameConfig.get.aStartDiamond);
    }

    private protected ServerFixture Server { get; } = new();
    protected ApiPlayer Ann { get; }

    public void Dispose() => Server.Dispose();

    protected void AssertRefused(ERRCODE code, string name, object? fields = null) =>
        Server.AssertRefused(code, Ann, name, fields);

    protected (int Gold, int Diamonds) Balances()
    {
        var info = Ann.Do("userinfo");
        return (info.Int("gold"), info.Int("diamond"));
    }

    protected void UpgradeFully(int character)
    {
        // Upgrades of type 1 are sent without a retry, so each must succeed.
        Ann.Grant(diamond: 143);
        for (int i = 0; i < 10; i++)
            Ann.Do("charupgrade", new { char_number = character, upgrade_type = 1 });
    }
}
