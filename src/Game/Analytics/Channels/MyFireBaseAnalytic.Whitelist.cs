namespace Starlume;

public sealed partial class MyFireBaseAnalytic
{
    /// <summary>The events that may reach the SDK, spelled as their callers give them.</summary>
    private static readonly HashSet<string> Whitelist =
    [
        "first_open", "user_engagement", "ad_impression", "ad_impression_zel", "fullads_request", "fullads_show_ready",
        "fullads_request_success", "videoads_show_ready", "bannerads_imp", "fullads_finish", "fullads_show", "bannerads_show",
        "bannerads_ready", "videoads_show", "videoads_finish", "bannerads_request", "videoads_show_notready", "fullads_click",
        "fullads_request_failed", "videoads_click", "bannerads_request_success", "bannerads_request_failed", "bannerads_click",
        "fullads_show_failed", "videoads_show_failed", "fullads_show_notready", "openads_request", "openads_request_failed",
        "openads_request_success", "openads_show_ready", "openads_show_notready", "openads_show", "openads_show_failed",
        "openads_finish", "openads_click", "sub_offer_show", "sub_offer_close", "sub_cata_show", "sub_offer_click", "sub_offer_cancel",
        "user_subscription", "After Splash Screen", "Loading Start", "Loading End", "New User", "Game Start",
        "Subscription_Intro_Offer", "Subscription_Intro_Offer_Close", "FN After Splash Screen", "FN Loading Start", "FN Loading End",
        "FN New User", "FN Game Start", "FN_Subscription_Intro_Offer", "FN_Subscription_Intro_Offer_Close", "FN Start Onboarding",
        "FN End Onboarding", "FN Tutorial Play Click", "FN Tutorial Start", "FN Tutorial_tap_successfully", "FN Song End Tutorial",
        "FN_next_song_after_tutorial", "song_fail", "song_revive_impression", "song_click", "song_ap", "song_start", "song_result",
        "me_start", "me_result", "song_revive", "song_unlock", "song_end", "song_endless_mode", "theme_unlock", "theme_preview",
        "leaderboard_impression", "leaderboard_engagement", "profile_impression", "profile_engagement", "tutorial_localize",
        "songlist_localize", "reward_3songs_free1h", "user_purchase", "multi_ads_progress", "multi_ads_continue", "search_impression",
        "search_engagement", "af_user", "get_midi_start", "get_midi_success_qvn", "get_midi_success_s3", "get_midi_fail_qvn",
        "get_midi_fail_s3", "get_mp3_start", "get_mp3_success_qvn", "get_mp3_success_s3", "get_mp3_fail_qvn", "get_mp3_fail_s3",
        "parse_midi_start", "parse_midi_success", "parse_midi_fail", "Open scene", "loading_result", "FN_loading_result",
        "app_launch_time", "open_game_error", "FN_open_game_error", "screen_view", "reward_unlock", "fullads_img_show",
        "fullads_img_click", "fullads_img_finish", "fullads_img_request", "fullads_img_request_failed", "fullads_img_request_success",
        "fullads_img_show_failed", "fullads_img_show_notready", "fullads_img_show_ready", "load_theme", "ranking_enter", "search",
        "FN_NEW_loading_step1", "FN_NEW_loading_step2", "FN_NEW_loading_step3", "FN_NEW_loading_step4", "FN_NEW_loading_step5",
        "FN_NEW_loading_step6", "FN_NEW_loading_step8", "time_base_reward_claim", "check_songlist_ota", "songlist_ota_load_start",
        "songlist_ota_load_end", "check_album_ota", "album_ota_load_start", "album_ota_load_end",
    ];
}
