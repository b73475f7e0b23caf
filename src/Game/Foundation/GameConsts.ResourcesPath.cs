namespace Starlume;

public static partial class GameConsts
{
    /// <summary>Templates of pages. A page slot names one of these constants.</summary>
    public static class ResourcesPath
    {
        public const string HOME_TAB_PREFAB = "Scene/UGUI/UGUI_Home";
        public const string DISCOVERY_TAB_PREFAB = "Scene/UGUI/UGUI_Discovery";
        public const string BATTLE_MODE_TAB_PREFAB = "Scene/UGUI/UGUI_Battle";
        public const string QUEST_TAB_PREFAB = "Scene/UGUI/UGUI_Quest";
        public const string SHOP_TAB_PREFAB = "Scene/UGUI/UGUI_Shop";
        public const string LEADERBOARD_TAB_PREFAB = "Scene/UGUI/UGUI_Leaderboard";
        public const string PROFILE_TAB_PREFAB = "Scene/UGUI/UGUI_Profile";
        public const string ONLINE_TAB_PREFAB = "Scene/UGUI/UGUI_ModeOnline";
        public const string SEARCH_TAB_PREFAB = "Scene/UGUI/UGUI_Search";

        /// <summary>The value of a constant, or null when there is none of that name.</summary>
        public static string? Named(string name) => typeof(ResourcesPath).GetField(name)?.GetRawConstantValue() as string;
    }
}
