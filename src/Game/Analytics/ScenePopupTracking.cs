/*
 * Keeps one screen name and an ordered list of open popups, so that a caller can ask where the
 * player is. Names are translated through one table as they are stored or removed, so both sides
 * of a popup's life must pass the same raw name or its translation. GetCurrentScenePopup prefers
 * the newest popup and falls back to the screen. Storing a screen leaves the popup list alone, so
 * each popup has to be removed by its own call or by the see-all rule.
 */
namespace Starlume;

/// <summary>Remembers the current screen and the popups above it under their analytics names. Main thread only.</summary>
public static class ScenePopupTracking
{
    /// <summary>
    /// Keys are matched exactly, including case and a "(Clone)" suffix.
    /// </summary>
    private static readonly Dictionary<string, string> Names = new()
    {
        ["introscene"] = "splash",
        ["SplashScreen"] = "loading",
        ["HOME"] = "home",
        ["MergeSceneUI_3"] = "home_scene",
        ["DISCOVERY"] = "discover",
        ["QUEST"] = "mission",
        ["ONLINE"] = "battle",
        ["search"] = "search",
        ["settings"] = "setting",
        ["GamePlay"] = "ap",
        ["ResultUI"] = "result",
        ["Lobby"] = "battle_room_in",
        ["RoomPlayer"] = "battle_room_list",
        ["OnlineSelectSongPopup"] = "battle_song_in",
        ["ProfileOnlinePopup"] = "battle_user_profile",
        ["MessageOnlinePopup"] = "batlle_message",
        ["AcceptTermsChatPopUp"] = "batlle_chat_terms",
        ["BattleRankingSeasonAvatarPopup"] = "avatar_change",
        ["UserProfilerPopup"] = "user_profile",
        ["LeaderboardPopup"] = "leaderboard",
        ["LoginMessagePopup"] = "facebook_login_request",
        ["MessagePopup"] = "message_popup",
        ["FeedbackPopup"] = "feedback",
        ["SpecialThankPopup"] = "special_thanks",
        ["ChooseLanguagePopUp"] = "language",
        ["ShopPopup"] = "header_shop",
        ["VipSubPopup4"] = "subscription_offer",
        ["AB_Intro4"] = "subscription_intro_offer",
        ["Onboarding"] = "demographic_survey",
        ["QuestInfo"] = "mission_info_first_shown",
        ["RewardSongPopup"] = "mission_song_reward",
        ["TournamentRewardPopup"] = "mission_booster_reward",
        ["ingamepopup"] = "ingame_popup",
        ["see_all popular song"] = "discover.popular_song_all",
        ["see_all recently play"] = "discover.recently_play_all",
        ["see_all genres"] = "discover.genre_all",
        ["see_all artists"] = "discover.artist_all",
        ["see_all albums"] = "discover.album_all",
        ["see_all online"] = "discover.battle_all",
        ["see_all My Playlists"] = "discover.playlist_all",
        ["see_all 3crown"] = "discover.3crown_all",
        ["CreatePlaylistViewController(Clone)"] = "create_playlist",
        ["PlaylistViewController(Clone)"] = "playlist_song",
        ["SharePlaylistViewController(Clone)"] = "playlist_share",
        ["AddToPlaylistViewController(Clone)"] = "add_to_playlist",
        ["SearchSongToAddViewController(Clone)"] = "search_add_playlist",
    };

    /// <summary>
    /// In order of opening, without duplicates, under translated names. The last entry is the one
    /// reported.
    /// </summary>
    private static readonly List<string> Popups = [];
    private static string _scene = "";

    public static void StoreCurrentScene(string name) => _scene = StandardizeName(name);

    public static void StoreCurrentPopup(string name)
    {
        // Translated before the duplicate check, because the list holds translated names. A popup
        // that is stored again while listed keeps its old place and does not move to the end.
        name = StandardizeName(name);
        if (name != "QuestNoti" && !Popups.Contains(name)) Popups.Add(name);
    }

    public static void RemoveCurrentPopup(string name)
    {
        // RemoveSeeAlls tests for the translated form, so the translation has to come first.
        // Closing "MessagePopup" drops every see-all page and then "message_popup"; closing
        // "see_all genres" drops only "discover.genre_all".
        name = StandardizeName(name);
        RemoveSeeAlls(name);
        Popups.Remove(name);
    }

    /// <summary>The see-all pages of the discovery are left whenever anything else closes.</summary>
    public static void RemoveSeeAlls(string name)
    {
        if (!IsSeeAll(name)) Popups.RemoveAll(IsSeeAll);
    }

    /// <summary>The popup that was opened last, or the screen when none is open.</summary>
    public static string GetCurrentScenePopup() => Popups.Count > 0 ? Popups[^1] : _scene;

    /// <summary>
    /// A name missing from the table is returned unchanged, so a new popup is tracked under its raw
    /// name until it gets an entry.
    /// </summary>
    public static string StandardizeName(string name) => Names.GetValueOrDefault(name, name);

    /// <summary>
    /// Both parts are needed: "discover.genre_all" matches, but the "discover" screen and the raw
    /// "see_all genres" do not.
    /// </summary>
    private static bool IsSeeAll(string name) => name.Contains("discover.") && name.Contains("_all");
}
