/*
 * Lets a test move the calendar and change an account's balances, with the arguments in the query
 * string. Handle picks the route and turns a Refusal into a BadRequest that carries its message.
 * Grant makes its changes within one account update and replies with the balances that result.
 */
using Climbrace.Backend.Requests;

namespace Climbrace.Backend.Platform;

/// <summary>The routes under /test/, which move the calendar and set accounts up.</summary>
internal sealed class TestRoutes(Services services)
{
    private static readonly (string Field, Currency Currency)[] GrantFields =
        [("gold", Currency.Gold), ("diamond", Currency.Diamonds), ("paid", Currency.PaidDiamonds)];

    public HttpReply Handle(HttpCall call)
    {
        try
        {
            return (call.Method, call.Path) switch
            {
                ("POST", "/test/clock") => AdvanceClock(new(call.Query)),
                ("POST", "/test/grant") => Grant(new(call.Query)),
                _ => HttpReply.NotFound,
            };
        }
        catch (Refusal refusal)
        {
            return HttpReply.BadRequest(refusal.Message);
        }
    }

    private HttpReply AdvanceClock(Form query)
    {
        // The minimum of 0 means that the calendar can only be moved forward.
        services.Calendar.Now += TimeSpan.FromSeconds(query.Int("add", min: 0));
        return HttpReply.Json(new { now = services.Calendar.Now });
    }

    private HttpReply Grant(Form query)
    {
        var wallet = services.Accounts.Update(query.Text("id"), account =>
        {
            // Absent fields are skipped, not read as 0. The minimum keeps a balance from going
            // negative: with 50 gold, -50 is still allowed and -51 is not.
            foreach (var (field, currency) in GrantFields.Where(grant => query.Fields.ContainsKey(grant.Field)))
                Change(account.Wallet, currency, query.Int(field, min: -account.Wallet[currency]));
            if (query.OptionalText("trained") == "1")
                account.Tutorial.Skip();
        }).Wallet;
        return HttpReply.Json(WireJson.Merge(Replies.Balances(wallet), new { craft_point = wallet.CraftPoints }));
    }

    private static void Change(Wallet wallet, Currency currency, int amount)
    {
        // Pay expects a positive amount, so -30 becomes a payment of 30.
        if (amount < 0)
            wallet.Pay(currency, -amount, Reason.TestGrant);
        else
            wallet.Add(currency, amount, Reason.TestGrant);
    }
}
