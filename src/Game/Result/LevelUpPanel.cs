/*
 * Show fills the panel from the row of the level reached and fades it in; Close fades it out and
 * only then switches its node off. Both go through Fade, which works on the one alpha of the
 * group. The rewards are only displayed here, since GameResult.Settle has paid them before.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Celebrates a new level above the result: its rewards, and the songs that it opens.</summary>
public sealed class LevelUpPanel : Component
{
    public UiGroup group = null!;
    public Node sheet = null!;
    public UiNumber level = null!;
    public Node coins = null!;
    public UiNumber coinsWon = null!;
    public Node diamonds = null!;
    public UiNumber diamondsWon = null!;
    public Node song = null!;
    public SongCover cover = null!;
    public UiText opened = null!;
    public UiText title = null!;

    public void Show(ConfigUserLevelItem reward)
    {
        level.Value = reward.level;
        (coinsWon.Value, diamondsWon.Value) = (reward.rewardCoin, reward.rewardRuby);
        // Children see no currencies.
        var hasPurse = !ABTestManager.Instance.IsInKidMode;
        (coins.Active, diamonds.Active) = (hasPurse && reward.rewardCoin > 0, hasPurse && reward.rewardRuby > 0);
        var player = PlayerDataService.Instance;
        // Empty when all free songs are open already or there is no song table; songs the player
        // has bought are left out.
        List<ConfigSongDataItem> songs = player.GetPlayerData().UnlockAllFreeSong == 1 ? []
            : ConfigManager.Instance.configSongData?.GetSongsUnlockByLevel(reward.level)
                .FindAll(song => song.Types_S == SongTypes.LEVEL && !player.IsSongPurchased(song)) ?? [];
        song.Active = songs.Count > 0;
        if (songs.Count > 0) cover.Fill(songs[0]);
        // With three songs, the cover is the first one's, the count says 3, and the titles take
        // three lines.
        opened.SetKey("result.opened", songs.Count);
        title.Text = string.Join("\n", songs.Select(static song => song.songName));

        AudioEffectManager.Instance.PlayLevelPopup();
        Node.Active = true;
        // The fade starts from the current alpha, so it has to be 0 first.
        group.Alpha = 0;
        Fade(1);
        sheet.PopIn();
    }

    [Bindable]
    public void Close()
    {
        Node.Need<Overlay>().Leave();
        Fade(0).OnDone(() => Node.Active = false);
    }

    private Tween Fade(float goal)
    {
        // Closing during the opening fade would otherwise leave two tweens pulling at the same
        // alpha.
        Tween.Kill(this);
        return Tween.To(this, () => group.Alpha, alpha => group.Alpha = alpha, goal, 0.25f).RealTime();
    }
}
