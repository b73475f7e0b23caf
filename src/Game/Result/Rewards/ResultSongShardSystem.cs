using Starlume.Engine;

namespace Starlume;

/// <summary>The shard bars of a battle's result, one for each place, and the popup of the song that they unlock.</summary>
public sealed class ResultSongShardComponent : Component
{
    public List<RewardBar> sliderSongShards = [];
    public RewardBar sldInUnlock = null!;
    public Node PopupUnlock = null!;
    public SongCover cover = null!;
    public UiText songName = null!;

    /// <summary>The count on the winner's bar.</summary>
    public UiText txtProgress1st => sliderSongShards[0].count;

    internal ResultSongShardSystem? Owner { get; set; }

    [Bindable]
    public void OnClickPlay() => Owner?.OnClickPlay();

    [Bindable]
    public void OnClickClose() => PopupUnlock.Active = false;
}

/// <summary>Which shard bar is meant.</summary>
public enum SongShardPlace { Result, UnlockPopup }

/// <summary>Shows the shards of one battle. Create it before they are granted, so that the bar starts from the old count.</summary>
public sealed class ResultSongShardSystem
{
    /// <summary>The origin of a song that shards have won.</summary>
    public const string Origin = "song_shard";

    private readonly ResultSongShardComponent _view;
    private readonly Action _closeResult;
    private readonly RewardBar _bar;
    private ConfigSongDataItem? _song;
    private bool _hasShownUnlock;

    /// <param name="closeResult">Leaves the battle for the home, which then starts the song.</param>
    /// <param name="place">0 for the winner.</param>
    public ResultSongShardSystem(ResultSongShardComponent component, Action closeResult, int place)
    {
        _view = component;
        _closeResult = closeResult;
        _bar = component.sliderSongShards[Math.Clamp(place, 0, component.sliderSongShards.Count - 1)];
        component.Owner = this;
        foreach (var bar in component.sliderSongShards) bar.Node.Active = bar == _bar;
        _bar.Show(SongShards.Owned, SongShards.Needed);
        component.sldInUnlock.Show(SongShards.Owned, SongShards.Needed);
    }

    /// <summary>Unlocks a song if there are enough shards.</summary>
    public void SaveSong() => _song ??= SongShards.Redeem();

    /// <summary>
    /// Moves a bar to the shards that the player has now. The result's bar leads on to the popup when a song was unlocked.
    /// </summary>
    public void UpdateProgress(SongShardPlace place)
    {
        var isFull = _song != null || place == SongShardPlace.UnlockPopup;
        var bar = place == SongShardPlace.Result ? _bar : _view.sldInUnlock;
        bar.Show(isFull ? SongShards.Needed : SongShards.Owned, SongShards.Needed, animated: true);
        if (place != SongShardPlace.Result || _song == null) return;
        Tween.Between(_view, 0, 1, RewardBar.MoveSeconds, static _ => { }).RealTime().OnDone(ShowUnlockPopup);
    }

    public void ShowUnlockPopup()
    {
        if (_song == null || _hasShownUnlock) return;
        _hasShownUnlock = true;
        _view.PopupUnlock.Active = true;
        _view.cover.Fill(_song);
        _view.songName.Text = _song.songName;
        AudioEffectManager.Instance.PlaySoundUnlockSong();
        UpdateProgress(SongShardPlace.UnlockPopup);
    }

    public void OnClickPlay()
    {
        if (_song == null) return;
        var session = GlobalService.Instance;
        session.SongShardPlayCache = _song;
        session.isPlayNewSongShard = true;
        session.isSetToHome = true;
        AnalyticsHelper.LogSongReplayMM(isNormal: true, _song.indexSong, _song);
        AnalyticsHelper.LogSongReplay3StarsMM(_song);
        _view.OnClickClose();
        _closeResult();
    }
}
