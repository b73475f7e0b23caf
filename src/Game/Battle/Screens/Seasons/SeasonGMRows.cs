/*
 * Lists shortcuts that open the season and tournament popups with made-up data, so they can be
 * seen without a season ending or a server's answer. Two further calls act on the running game:
 * one switches the battle page's layout, the other sets the ranking tutorial's saved step back to
 * 0.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The testers' rows for the battle page, the seasons and the tournaments.</summary>
internal sealed class SeasonGMRows : IGMRows
{
    public IEnumerable<GMRow> Rows =>
    [
        GMScreen.Popup(Scenes.OnboardingOnline, static () => (Action<bool>)(static _ => { })),
        GMScreen.Popup(Scenes.BattleRankingSeasonEndedPopup, SomeReward),
        GMScreen.Popup(Scenes.BattleRankingRewardPopup, SomeReward),
        GMScreen.Popup(Scenes.BattleRankingSeasonAvatarPopup,
            static () => new List<string> { "Legendary_1", "Epic_1", "Rare_1", "Common_1" }),
        GMScreen.Popup(Scenes.TournamentRewardPopup, static () => new Dictionary<string, object>
        {
            ["type"] = 1,
            ["data"] = new[] { QuestReward.Of(QuestRewardType.SHIELD, 1) },
            ["showAnim"] = false,
            ["rank"] = 1,
        }),
        new GMCall(GMGroup.Screens, "The battle page's older layout", static () => Page?.UseLayout(isNew: false)),
        new GMCall(GMGroup.Screens, "The battle ranking's tutorial, from its start",
            static () => Prefs.SetInt(BattleRankingTutorial.StepKey, 0)),
    ];

    /// <summary>
    /// Looked up at each use and also found while hidden; without a battle page in the scene it is
    /// null and the layout call does nothing.
    /// </summary>
    private static ModeMenuController? Page => SceneTree.FindAll<ModeMenuController>(includeInactive: true).FirstOrDefault();

    private static ResultDataUserSeason SomeReward() => new()
    {
        final_rank = 12,
        season = 1,
        current_season = 2,
        data = new() { rank = 50, rank_frame = "frame_wave", avatar = ["Rare_1"], diamond = 20, coin = 1000 },
    };
}
