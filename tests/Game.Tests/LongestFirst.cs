/*
 * Gives xunit an order for the test collections, in which the classes named in Long come first.
 */
using LastCamp.Game.Tests.Animation;
using LastCamp.Game.Tests.App;
using LastCamp.Game.Tests.Battle;
using LastCamp.Game.Tests.Bots;
using LastCamp.Game.Tests.Net;
using LastCamp.Game.Tests.Platform;
using LastCamp.Game.Tests.Render;
using LastCamp.Game.Tests.Ui;
using Xunit.Abstractions;

[assembly: TestCollectionOrderer("LastCamp.Game.Tests." + nameof(LastCamp.Game.Tests.LongestFirst), "Game.Tests")]

namespace LastCamp.Game.Tests;

/// <summary>Those who play for minutes begin first. Chance put some of them last, and then most processors had nothing to do.</summary>
public sealed class LongestFirst : ITestCollectionOrderer
{
    /// <summary>
    /// The place in this list is the place in the order. nameof makes the build fail if a class is
    /// renamed here and not there.
    /// </summary>
    static readonly string[] Long =
    [
        nameof(WindowTests), nameof(PlayTests), nameof(TranslatedScreenTests), nameof(BudgetTests), nameof(RoyalePlayTests), nameof(PredictedKeysTests),
        nameof(LeavingTests), nameof(ComingLateTests), nameof(HurryTests), nameof(ClosingTests), nameof(SenseAndCheckTests), nameof(WindowSizeTests),
        nameof(MenuTests), nameof(DuelTests), nameof(LastCampTests), nameof(WholeBattleTests), nameof(HeardGameTests), nameof(MotionTests),
    ];

    /// <summary>
    /// The dot makes the whole class name count: without it RoyalePlayTests would match PlayTests
    /// and get 1 instead of 4. Unlisted collections all get 18, and OrderBy, being stable, keeps
    /// their order.
    /// </summary>
    public IEnumerable<ITestCollection> OrderTestCollections(IEnumerable<ITestCollection> testCollections) => testCollections.OrderBy(static tests =>
        Array.FindIndex(Long, name => tests.DisplayName.EndsWith('.' + name, StringComparison.Ordinal)) is >= 0 and int place ? place : Long.Length);
}
