/*
 * Follows a player's identity from a device's guest sign-in through naming, linking to Facebook,
 * settling a conflict between two accounts, and deletion. Signing in can change which member a
 * player's Id names, so the tests save the old id first. Requests that must take effect once are
 * sent with a lost reply and then repeated.
 */
using Climbrace.Kit;
using static Climbrace.Rules.Protocol.ERRCODE;

namespace Climbrace.Backend.Tests.Requests;

public class IdentityTests : RequestTests
{
    /// <summary>
    /// Spaces and "&lt;" are dropped, then the name is cut to 12 UTF-16 units without splitting a
    /// character. ElevenChars leaves one unit, too few for an emoji of two. After Ninechars the
    /// woman fits, the rocket does not, and the joiner between them goes too.
    /// </summary>
    [Theory]
    [InlineData("Ann Lee <b>the Climber", "AnnLeeb>theC")]
    [InlineData("ElevenChars😀", "ElevenChars")]
    [InlineData("Zoë❤\uFE0F\u200D🔥", "Zoë❤\uFE0F\u200D🔥")]
    [InlineData("Ninechars👩\u200D🚀", "Ninechars👩")]
    public void APlatformNameIsCutToFit(string name, string expected)
    {
        var device = Server.AddDevice();
        device.SignIn();

        Assert.Equal(expected, device.LogIn(nickname: name).Text("nickname"));
        Assert.Equal("등반가", device.Do("changenickname", new { nickname = " 등반가 " }).Text("nickname"));
        // A name the player chose outlasts the platform's name at later logins.
        Assert.Equal("등반가", device.LogIn(nickname: name).Text("nickname"));
    }

    [Fact]
    public void AGuestKeepsIdAndProgressWhenItConnectsToFacebook()
    {
        string id = Ann.Id;
        Ann.Grant(gold: 7);

        var member = Server.SignInWithFacebook(Ann, "9001");
        var state = Ann.LogIn();

        Assert.Null(member["conflict_member_id"]);
        Assert.Equal((id, "facebook", StartGold + 7), (state.Text("id"), state.Text("platform"), state.Int("gold")));
    }

    [Theory]
    [InlineData(true, StartGold + 1)]
    [InlineData(false, StartGold + 2)]
    public void AConflictIsSettledOnceInFavourOfTheChosenAccount(bool keepsGuest, int gold)
    {
        var phone = Server.AddPlayer();
        // The phone takes Facebook account 9001 first, so Ann's later sign-in with it collides.
        Server.SignInWithFacebook(phone, "9001");
        Ann.Grant(gold: 1);
        phone.Grant(gold: 2);
        string guest = Ann.Id;

        Assert.Equal(guest, $"{Server.SignInWithFacebook(Ann, "9001")["conflict_member_id"]}");
        Assert.Equal(StartGold + 1, Ann.LogIn(conflictId: guest).Int("conflict_info.gold"));
        var choice = new { conflict_id = guest, choice_id = keepsGuest ? guest : Ann.Id };
        Ann.SendAndLoseReply("accountMapping", choice);
        // The repeat after a lost reply must succeed, while the same choice sent after the next
        // login is refused.
        Ann.Do("accountMapping", choice);

        var state = Ann.LogIn(conflictId: guest);
        // The Facebook member's id survives either way; the choice decides whose progress it
        // holds.
        Assert.Equal((phone.Id, gold), (state.Text("id"), state.Int("gold")));
        Assert.Null(state["conflict_info"]);
        AssertRefused(INVALID_USERINFO, "accountMapping", choice);
        Assert.Null(Server.SignInWithFacebook(Ann, "9001")["conflict_member_id"]);
    }

    [Fact]
    public void NobodyCanTakeAStrangersAccountByClaimingAConflict()
    {
        string victim = Server.AddPlayer().Id;
        Server.SignInWithFacebook(Ann, "9001");

        Assert.Null(Ann.LogIn(conflictId: victim)["conflict_info"]);
        AssertRefused(INVALID_USERINFO, "accountMapping", new { conflict_id = victim, choice_id = victim });
    }

    [Fact]
    public void DeletionErasesTheAccountAndFreesTheDevice()
    {
        var bob = Server.AddPlayer();
        string id = Ann.Id;
        Ann.Grant(paid: 5);
        Ann.Do("changenickname", new { nickname = "Annabel" });
        Ann.Do("requestfriend", new { other_id = bob.Id, relation_status = "request" });

        Ann.SendAndLoseReply("unRegist");
        Ann.Do("unRegist");

        AssertRefused(SESSION_EXPIRED, "userinfo");
        Assert.Equal(INVALID_USERINFO, Ann.LogIn().Code);
        Assert.DoesNotContain(Server.Dump(), row => row.Contains("Annabel"));
        Assert.Empty(bob.Do("friendlist", "platform_friends=[]").Items("list"));
        // The same device signs in as a new member, without the 5 paid diamonds.
        Ann.SignIn();
        Assert.NotEqual(id, Ann.Id);
        Assert.Equal(0, Ann.LogIn().Int("pay_diamond"));
    }
}
