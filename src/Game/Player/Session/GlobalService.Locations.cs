namespace Starlume;

/// <summary>Where in the screens a song was started, as one text for the analytics.</summary>
public partial class GlobalService
{
    private readonly Stack<string> suggestStack = new();
    private DiscoveryCateModel? disModel;
    private string subCatName = "";
    private int subPos;

    /// <summary>Describes the place of a song; <paramref name="tempPos"/> is its position in its list, -1 for none.</summary>
    public string GetDetailSongLoc(int tempPos, string location)
    {
        if (isInRewardScreen && ViewFramework.CurrentPopup == "RewardSongPopup2")
            return $"is_reward_screen.{tempPos}";
        if (SceneManager.Instance.CurrentScene == Scenes.ResultUI)
            return $"result.{tempPos}";
        return ConfigManager.Instance.CurrentSceneType switch
        {
            MergeSceneType.SEARCH or MergeSceneType.DISCOVERY => disModel is null ? "" : DiscoveryLocation(disModel) + tempPos,
            MergeSceneType.ONLINE or MergeSceneType.BATTLE_MODE => BattleLocation(tempPos),
            MergeSceneType.HOME => $"home.{tempPos}",
            _ => location.Length == 0 ? "" : $"{location}.{tempPos}",
        };
    }

    /// <summary>The place of a song that is shown in a section itself, which the player need not have entered.</summary>
    public string GetSectionSongLoc(DiscoveryCateModel section, int tempPos) => DiscoveryLocation(section) + tempPos;

    public void SetDiscoverySubLoc(DiscoveryCateModel? model, string sub, int pos)
    {
        disModel = model;
        subCatName = sub;
        subPos = pos;
    }

    public void ResetDiscoveryCache()
    {
        discoverySeeAllClicked = false;
        SetDiscoverySubLoc(null, "", 0);
        suggestStack.Clear();
        MessageBus.Annouce(new Message(MessageBusType.ClosePlaylist));
    }

    /// <summary>The player followed a suggestion of the search; the way back takes it off again.</summary>
    public void AddSuggestionItem(string name, int pos) => suggestStack.Push(Part(pos, name));

    public void RemoveSuggestionItem() => suggestStack.TryPop(out _);

    public bool IsShowingDiscoveryList() =>
        subPos > 0 || PlayerDataService.Instance is { BackupSong: not null } or { BackupGrid: not null } or { BackUpStack.Count: > 0 };

    private static string BattleLocation(int tempPos) => SocketIOManager.Instance is not { Room: { } room } connection ? ""
        : room.RoomType == ROOM_TYPE.RANK ? "battle_mode.(1)quick_match.(0)_random.0"
        : connection.sid != room.owner ? "battle_mode.(2)custom_match.(0)_na.0"
        : tempPos == -1 ? "battle_mode.(2)custom_match.(0)_random.0"
        : $"battle_mode.(2)custom_match.{tempPos}";

    private static string Part(int position, string name) => $"({position}){name.ToLowerInvariant().Replace(' ', '_')}.";

    private string DiscoveryLocation(DiscoveryCateModel section)
    {
        var location = "discovery." + Part(section.pos, section.name);
        if (discoverySeeAllClicked)
            location += "(0)see_all.";
        if (subCatName.Length == 0)
            return location;
        location += Part(subPos, subCatName);
        if (suggestStack.Count > 1)
            location += "(0)_multi_suggested.";
        return suggestStack.TryPeek(out var newest) ? location + newest : location;
    }
}

/// <summary>A section of the discovery screen.</summary>
public class DiscoveryCateModel
{
    public string id = "";
    public string name = "";
    public string localized = "";
    public int pos;
    public int limit;
    public int packid;
}
