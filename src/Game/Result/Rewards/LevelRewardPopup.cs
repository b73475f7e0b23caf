/*
 * Lists the level rewards and scrolls to the one that matters most when opened. A row's claim
 * button goes up to the popup's Claim, which grants the reward, saves, announces the change and
 * refreshes the list, so that the rows are filled again from the player's state.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The rewards of the levels, each of which the player claims once the level is reached.</summary>
public sealed class LevelRewardPopup : StateView
{
    public UiList list = null!;

    private static List<ConfigLevelRewardModel> Rewards => ConfigManager.Instance.Config_Level_Reward?.records ?? [];

    public override void OnSet(object? data)
    {
        // The first reached but unclaimed reward, or -1 if none waits.
        var due = Rewards.FindIndex(row => PlayerDataService.Instance.GetStateLevelReward(row.level) == ConfigLevelReward.Reached);
        list.Show(Rewards.Count, (rows, index) => rows.NewRow("Reward").Need<LevelRewardRow>().Fill(Rewards[index]));
        var first =
            ConfigManager.Instance.Config_Level_Reward?.GetIndexBycacheLevelItemRewardShow(
                PlayerDataService.Instance.GetPlayerData().Level) ?? 0;
        // The earlier of the two rows wins: with first at 9 and a reward waiting at 4, the list
        // goes to 4. With none waiting, first is capped to the last row.
        list.ScrollTo(due < 0 ? Math.Min(first, Rewards.Count - 1) : Math.Min(first, due));
        // The waiting reward is pointed out once a run.
        if (due < 0 || GlobalService.Instance.cheatt) return;
        GlobalService.Instance.cheatt = true;
        list.RowAt(due)?.Need<LevelRewardRow>().claim.PopIn();
    }

    public void Claim(ConfigLevelRewardModel reward)
    {
        var player = PlayerDataService.Instance;
        // The state is read again here, so a locked or already claimed level grants nothing.
        if (player.GetStateLevelReward(reward.level) != ConfigLevelReward.Reached) return;
        player.AddLevelRewardForUser(reward);
        player.ForceSave(true);
        MessageBus.Annouce(new Message(MessageBusType.UserDataChanged));
        list.Refresh();
    }
}

/// <summary>A level, what it gives, and a lock, a claim button or a check mark.</summary>
public sealed class LevelRewardRow : Component
{
    public UiText level = null!;
    public UiNumber amount = null!;
    public UiImage emblem = null!;
    public UiText song = null!;
    public Node claim = null!;
    public UiStates states = null!;

    private ConfigLevelRewardModel _reward = null!;

    public Node Fill(ConfigLevelRewardModel reward)
    {
        _reward = reward;
        var state = PlayerDataService.Instance.GetStateLevelReward(reward.level);
        var isPaid = state != ConfigLevelReward.Claimed && PlayerDataService.IsPaidInCoins(reward);
        // Null when the reward has no song, is paid in coins or names an unknown song; the row
        // then shows an amount instead of a title. A claimed reward skips the coin test, so it
        // still shows its song.
        var won = reward.song > 0 && !isPaid ? ConfigManager.Instance.configSongData?.GetSongDataItemById(reward.song) : null;
        level.SetKey("ui.level_number", reward.level);
        emblem.Sprite = BuiltIn.Need<Sprite>(won != null ? "emblems/song" : reward.diamond > 0 ? "emblems/diamond" : "emblems/coin");
        (amount.Node.Active, song.Node.Active) = (won == null, won != null);
        // Follows the emblem's order, diamonds first. A song reward without diamonds falls to the
        // coins paid per missing song, and that number is hidden while the song's title is shown.
        amount.Value = reward.diamond > 0 ? reward.diamond : reward.song > 0 ? RewardSongs.CoinsPerMissingSong : reward.coin;
        song.Text = won?.songName ?? "";
        states.Set(
            state switch { ConfigLevelReward.Reached => "Due", ConfigLevelReward.Claimed => "Claimed", _ => "Locked" }, animated: false);
        return Node;
    }

    [Bindable]
    public void OnClaim() => Node.GetInParents<LevelRewardPopup>()!.Claim(_reward);
}
