using System.Globalization;
using Starlume;
using Starlume.Engine;

namespace Zelltone.Rovevazaz;

/// <summary>The challenge engine's panel before a game: the song and its best score, or the player's and the world's best.</summary>
public sealed class InfoTile : Component
{
    // Each label is shown and hidden with its parent, which holds its caption.
    public UiText lbSongTitle = null!;
    public UiText lbHighScore = null!;
    public UiText lbWorldScore = null!;
    public UiText lbYourScore = null!;

    /// <summary>Says that the song is opened by a video.</summary>
    public Node? unlockWithVideo;

    /// <summary>The chooser of tile sets, for themes that have some.</summary>
    public Node? chooseTiles;

    public override void OnEnable() => this.Listen(MessageBusType.finishInitThemes, OnFinishInitThemes);

    public void SetSongInfo(string title, int score)
    {
        var player = PlayerDataService.Instance;
        var needsVideo = GlobalService.Instance.CurrentSongPlay is { UnlockWithVideo: true } song && !player.IsSongPurchased(song);
        Show(isChallenge: false, needsVideo && !player.GetVipPass());
        lbSongTitle.Text = title;
        lbHighScore.Text = Digits(score);
    }

    public void SetScoreInfo()
    {
        var mode = GlobalService.Instance.PlayMode;
        Show(isChallenge: true, needsVideo: false);
        lbYourScore.Text = Digits(ChallengeBestScore.Mine.GetBestScoreByType(mode));
        lbWorldScore.Text = Digits(ChallengeBestScore.World.GetBestScoreByType(mode));
    }

    private static string Digits(int score) => score.ToString(CultureInfo.InvariantCulture);

    private void Show(bool isChallenge, bool needsVideo)
    {
        if (unlockWithVideo.Alive()) unlockWithVideo.Active = needsVideo;
        lbSongTitle.Node.Parent!.Active = !isChallenge;
        lbHighScore.Node.Parent!.Active = !isChallenge;
        lbYourScore.Node.Parent!.Active = isChallenge;
        lbWorldScore.Node.Parent!.Active = isChallenge;
    }

    private void OnFinishInitThemes()
    {
        if (!chooseTiles.Alive() || GlobalService.Instance.actionPhaseThemes is "POPULAR" or "DEFAULT") return;
        if (!GlobalService.OffStyleTile()) chooseTiles.Active = true;
    }
}
