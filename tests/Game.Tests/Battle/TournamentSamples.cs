/*
 * Builds tournament states by hand and shows them on the home's card, the board, the info and
 * reward popups and the result. Enter does the main work: it writes one made-up tournament into
 * the profile, the ranking controller and the popup's static fields, and makes the service answer
 * with the same data. A sample then opens its screen and mostly runs the game briefly. Whatever
 * should differ from Enter's state has to be set after the call, as Enter overwrites it.
 */
using System.Globalization;
using Starlume.Engine;
using Starlume.Game.Tests.Boards;
using Starlume.Game.Tests.Ranking;
using Starlume.Game.Tests.Result;

namespace Starlume.Game.Tests.Battle;

internal sealed class TournamentSamples : ISamples
{
    /// <summary>
    /// Picked by place % 6, so place 1 gets the name with tags and place 6 is Mirabel again. The
    /// tags and the very wide name show how a row copes with them.
    /// </summary>
    private static readonly string[] Names = ["Mirabel", "<b>Bold</b>", "Kenji88", "Oksana", "WWWWWWWWWWWWWWW", "tiago"];

    public Sample[] All =>
    [
        new("Tournament/card", game => ShowCard(game, ownPlace: 4, hours: 52)),
        new("Tournament/card-claim", game =>
        {
            // The card is first drawn with three crowns and then told of ten, which reaches the
            // milestone. Without the message it would not hear of the change.
            ShowCard(game, ownPlace: 4, hours: 52);
            RankingSamples.Profile.crownsTournament = 10;
            MessageBus.Annouce(new Message(MessageBusType.UpdateHomeTournament));
        }),
        new("Tournament/card-none", game => ShowCard(game, ownPlace: 0, hours: 52)),
        new("Tournament/card-ended", game => ShowCard(game, ownPlace: 2, hours: -1)),
        new("Tournament/board", game =>
        {
            Enter(100, ownPlace: 4, hours: 52, crowns: 12);
            game.Open(Scenes.TournamentPopup);
            game.Run(1);
        }) { MayCut = ["Name"] },
        new("Tournament/break", game =>
        {
            // An end one hour ago gives status 3 and a next start in 23 hours.
            Enter(100, ownPlace: 4, hours: -1, crowns: 12);
            game.Open(Scenes.TournamentPopup);
            game.Run(1);
        }) { MayCut = ["Name"] },
        new("Tournament/empty", game =>
        {
            Enter(0, ownPlace: 0, hours: 52, crowns: 3);
            game.Open(Scenes.TournamentPopup);
            game.Run(1);
        }),
        new("Tournament/alone", game =>
        {
            // The same data as in the empty sample, but SharedServer is cleared, which has to
            // follow Enter because Enter sets it.
            Enter(0, ownPlace: 0, hours: 52, crowns: 3);
            SocialSdk.SharedServer = null;
            game.Open(Scenes.TournamentPopup);
            game.Run(1);
        }),
        new("Tournament/silent", game =>
        {
            // The empty answer replaces the one that Enter put in place, so the order matters.
            Enter(0, ownPlace: 0, hours: 52, crowns: 3);
            RankingSamples.Answer(_ => "");
            game.Open(Scenes.TournamentPopup);
            game.Run(1);
        }),
        new("Tournament/tiers", game =>
        {
            Enter(0, ownPlace: 0, hours: 52, crowns: 3);
            game.Open(Scenes.TournamentInfoPopup);
        }),
        new("Tournament/reward", game =>
        {
            // The rewards and the rank go in as the popup's arguments, so no tournament is
            // entered.
            var rewards =
                new[] { QuestReward.Of(QuestRewardType.VIP, 1), QuestReward.Of(QuestRewardType.SONG_SHARD, 10),
                    QuestReward.Of(QuestRewardType.INF_MULTIPLIER, 60) };
            game.Open(Scenes.TournamentRewardPopup,
                new Dictionary<string, object> { ["type"] = 1, ["data"] = rewards, ["showAnim"] = true, ["rank"] = 3 });
        }),
        new("Tournament/result-card", game =>
        {
            Enter(30, ownPlace: 4, hours: 52, crowns: 3);
            TournamentPopup.callUpdateScore = true;
            ShowResult(game);
        }),
        new("Tournament/result-share", game =>
        {
            RankingSamples.Befriend(game);
            BoardSamples.AnswerCalls(new SongRankingGlobal { result_code = 1, index_me = 1500, data = [] });
            ShowResult(game);
        }),
    ];

    /// <summary>Puts the player into a tournament with that many others.</summary>
    /// <param name="hours">Until its end.</param>
    public static void Enter(int players, int ownPlace, double hours, int crowns)
    {
        SocialSdk.SharedServer = "friends:6969";
        var profile = RankingSamples.Profile;
        profile.appsflyer_id = "me";
        profile.tournamentUsername = "Ada";
        ABTestManager.Instance.ABTestNextEvolution.isUsingTournament = true;
        APIRankingController.Instance.Initialize("", "http://home.starlume.example/tournament/", "");
        // Times are counted from the end. With 52 hours left it began 92 hours ago, six days
        // before its end, and the next begins in 76. Places start at 1, so an ownPlace of 0 leaves
        // the player off the board. Scores fall by 70 a place, from 8,930 for the first to 8,720
        // for the fourth and 2,000 for the hundredth.
        var tournament = new TournamentResponseData
        {
            tournament_id = "cup-9",
            season_name = "Comet_Cup",
            status = hours > 0 ? 2 : 3,
            start_time = Text(hours - 144),
            end_time = Text(hours),
            next_tournament_date = Text(hours + 24),
            players = [.. Enumerable.Range(1, players).Select(place => new TournamentPlayerRank
            {
                appsflyer_id = place == ownPlace ? "me" : $"player{place}",
                name = place == ownPlace ? "Ada" : Names[place % Names.Length],
                score = 9_000 - place * 70,
            })],
        };
        APIRankingController.Instance.UpdateTourData(tournament);
        profile.crownsTournament = crowns;
        (TournamentPopup.ranks, TournamentPopup.showTourPopup) = (tournament.players, false);
        GlobalService.Instance.tournamentRank = ownPlace;
        // Shards fall with the rank, from 20 for the first to 1 for the twentieth.
        TournamentPopup.rewards =
        [
            .. Enumerable.Range(1, 20).Select(rank => new TournamentReward
            {
                rank = rank,
                reward = [QuestReward.Of(QuestRewardType.SONG_SHARD, 21 - rank), QuestReward.Of(QuestRewardType.INF_MULTIPLIER, 60),
                QuestReward.Of(QuestRewardType.VIP, 1)],
            }),
        ];
        // One milestone at 10 crowns: samples with 3 are short of it, and those with 12 are past
        // it.
        TournamentPopup.personalRewards = [new() { milestone = 1, totalStar = 10, reward = [QuestReward.Of(QuestRewardType.SHIELD, 2)] }];
        // Whatever the address, the answer is this tournament, so a screen that loads again keeps
        // the state set here.
        RankingSamples.Answer(_ => new ResultData { result_code = 1, rawdata = JsonMapper.General.Write(tournament) });
    }

    /// <summary>
    /// Negative hours give a time in the past, and fractions work: 3.0 / 3600 is three seconds
    /// ahead. The invariant culture keeps the separators the same on any machine.
    /// </summary>
    private static string Text(double hours) =>
        Clock.UtcNow.AddHours(hours).ToString("yyyy-MM-dd'T'HH:mm:ss'Z'", CultureInfo.InvariantCulture);

    /// <summary>
    /// Needs a result that has the rank card, as it scrolls the list to it. The two seconds let the
    /// card come in first, and the last 0.3 let the scrolling settle.
    /// </summary>
    private static void ShowResult(GameDriver game)
    {
        ResultSamples.Finish(game, stars: 2, score: 800, tiles: 90);
        game.Run(2);
        GameDriver.Find<NextRankResultView>().Node.GetInParents<UiScroll>()!.ScrollTo(GameDriver.Find<NextRankResultView>().Node);
        game.Run(0.3);
    }

    /// <summary>
    /// Enter changes only the data. The message makes the home's card take it up, and the second
    /// gives it time to redraw.
    /// </summary>
    private static void ShowCard(GameDriver game, int ownPlace, double hours)
    {
        Enter(20, ownPlace, hours, crowns: 3);
        MessageBus.Annouce(new Message(MessageBusType.OnRefreshSonglist));
        game.Run(1);
    }
}
