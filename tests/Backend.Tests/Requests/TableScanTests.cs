using System.Runtime.CompilerServices;
using Climbrace.Backend.Accounts;
using Climbrace.Backend.Storage;
using Climbrace.Rules.Data;
using Microsoft.Data.Sqlite;

namespace Climbrace.Backend.Tests.Requests;

public class TableScanTests
{
    /// <summary>Such a request would hold up every race once there are many accounts.</summary>
    [Fact]
    public void NoRequestAboutAnAccountReadsAWholeTable()
    {
        var coupon = new Coupon("SERIAL", CouponKind.Group, [new(GIFT_TYPE.GOLD, 1)], "spring");
        using var server = new ServerFixture(new() { Coupons = [coupon] });
        var (ann, bob) = (server.AddPlayer(), server.AddPlayer());
        ann.Do("reqCouponReward", "coupon_id=SERIAL");
        ann.Do("requestfriend", new { other_id = bob.Id, relation_status = "request" });
        bob.Do("requestfriend", new { other_id = ann.Id, relation_status = "following" });
        bob.Do("friendlist", "platform_friends=[]");
        server.SignInWithFacebook(bob, "9001");
        string guest = ann.Id;
        server.SignInWithFacebook(ann, "9001");
        ann.LogIn(conflictId: guest);
        ann.Do("accountMapping", new { conflict_id = guest, choice_id = guest });
        ann.LogIn();
        ann.Post("logout", "httpseq=9");
        ann.LogIn();
        ann.Do("unRegist");

        Assert.Empty(FindTableScans(server.Store));
    }

    /// <returns>The statements run so far that SQLite answers without an index.</returns>
    private static List<string> FindTableScans(Store store)
    {
        var scans = store.Query("SELECT name FROM sqlite_schema WHERE type = 'table'", row => $"SCAN {row.GetString(0)}");
        List<string> found = [];
        foreach (var (sql, command) in StatementsOf(store).ToArray())
        {
            var plan = store.Query(
                $"EXPLAIN QUERY PLAN {sql}", row => row.GetString(3), new object?[command.Parameters.Count]);

            // The plan of an INSERT names the tables that refer to the new row, although it does not read them.
            if (!sql.StartsWith("INSERT") && plan.Intersect(scans).Any())
                found.Add(sql);
        }
        return found;
    }

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "_commands")]
    private static extern ref Dictionary<string, SqliteCommand> StatementsOf(Store store);
}
