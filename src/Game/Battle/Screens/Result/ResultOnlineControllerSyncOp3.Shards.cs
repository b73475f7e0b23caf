using Starlume.Engine;

namespace Starlume;

// The song shards of a quick match. Their bar moves once nothing covers it and the place is certain.
public sealed partial class ResultOnlineControllerSyncOp3
{
    public ResultSongShardComponent resultSongShardComp = null!;

    private ResultSongShardSystem? _ResultSongShardSystem;

    /// <summary>Shows the bar of a place as it stands before the shards are granted.</summary>
    public void Init(int place) => _ResultSongShardSystem = new ResultSongShardSystem(resultSongShardComp, CloseResult, place);

    public void SaveSong() => _ResultSongShardSystem?.SaveSong();
    public void UpdateProgress1st() => _ResultSongShardSystem?.UpdateProgress(SongShardPlace.Result);
    public void ShowUnlockPopup() => _ResultSongShardSystem?.ShowUnlockPopup();

    [Bindable]
    public void OnCliCkPlaySongShard() => _ResultSongShardSystem?.OnClickPlay();

    [Bindable]
    public void OnClickCloseUnlockShard() => resultSongShardComp.OnClickClose();

    /// <summary>The shards are counted when the room has ended, and shown when no ad covers them.</summary>
    private void ShowShards()
    {
        if (adClosed && Outcome is { IsOver: true }) UpdateProgress1st();
    }
}
