namespace LastCamp.Client.Tests;

/// <summary>Friends with the real program, on screens of their own, in a real camp.</summary>
public sealed class CampTests : IDisposable
{
    /// <summary>Where the large button is, as shares of the screen.</summary>
    static readonly (double X, double Y) Play = (0.84, 0.9);

    readonly RunningCamp camp = new();
    readonly List<Friend> friends = [];

    public void Dispose()
    {
        friends.ForEach(static friend => friend.Dispose());
        camp.Dispose();
    }

    [LinuxFact]
    public void Two_friends_and_a_third_meet_see_the_same_result_and_the_team_plays_again()
    {
        using var wire = new Relay(camp.Port);
        for (int i = 0; i < 3; i++)
            friends.Add(new Friend());
        // A window needs a moment after it got the focus until it hears keys.
        friends.ForEach(static friend => friend.Focus());
        (Friend marlo, Friend nadia, Friend tomas) = (friends[0], friends[1], friends[2]);
        marlo.Come("marlo", camp.Port);
        nadia.Come("nadia", wire.Port);

        marlo.TeamUpWith(nadia);
        tomas.Come("tomas", camp.Port);
        nadia.Until("a ready friend", () => marlo.Hears("TeamReadyPush"), () => nadia.Click(Play));
        tomas.Until("a search alone", () => tomas.Hears("TeamJoinMatchPush"), () => tomas.Click(Play));
        marlo.Until("the team's search", () => marlo.Hears("TeamJoinMatchPush"), () => marlo.Click(Play));

        nadia.Game.AwaitScreen("Loading");
        wire.Cut();
        nadia.Game.Await("a mended link", () => nadia.Hears("ReconnectPush"));
        friends.ForEach(static friend => friend.Game.AwaitScreen("HUD"));
        friends.ForEach(static friend => friend.Game.AwaitScreen("Settlement"));
        string[] results = [.. friends.Select(static friend => friend.Result)];
        Assert.All(["marlo", "nadia", "tomas"], name => Assert.Contains(name, results[0]));
        Assert.All(results, result => Assert.Equal(results[0], result));

        int before = marlo.Count("TeamReadyPush");
        nadia.Until("a friend who is ready again", () => marlo.Count("TeamReadyPush") > before, () => nadia.Press("Return"));
        marlo.Until("the next search", () => marlo.Count("TeamJoinMatchPush") > 1, () => marlo.Press("Return"));
        marlo.Game.AwaitScreen("HUD");
        nadia.Game.AwaitScreen("HUD");

        // The camp comes back while they fight, knows them, and gets the result.
        camp.CrashAndOpenAgain();
        foreach (Friend friend in (Friend[])[marlo, nadia])
        {
            friend.Game.AwaitScreen("Settlement");
            friend.Game.Await("the second result", () => friend.Count("UserSettlement") == 2);
        }
    }
}
