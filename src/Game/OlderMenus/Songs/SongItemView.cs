using Starlume.Engine;

namespace Starlume;

/// <summary>A numbered song of the older lists. Its owner may take over what a tap does.</summary>
public class SongItemView : SongCardUGUI
{
    /// <summary>Replaces the way into the game.</summary>
    public event Action<ConfigSongDataItem>? OnSongSelected;

    /// <summary>Replaces the question before a purchase.</summary>
    public event Action<SongItemView>? OnTryToBuySong;

    /// <summary>Place in its list, from 1.</summary>
    public int Index
    {
        set => tempPos = TxtIndex = value;
    }

    public ConfigSongDataItem model => Model;

    public void RefreshItemView() => RefreshView();

    public virtual void RefreshView() => Refresh();

    /// <summary>The merged menu shows the song's ranking as an overlay.</summary>
    [Bindable]
    public override void OnLeaderboardClick()
    {
        if (SceneTree.Find<IMergedMenu>() == null) base.OnLeaderboardClick();
        else MessageBus.Annouce(new Message(MessageBusType.LevelRankingClick, Model));
    }

    protected override void Play()
    {
        if (OnSongSelected == null) base.Play();
        else OnSongSelected(Model);
    }

    protected override void Buy(SongOffer offer)
    {
        if (OnTryToBuySong == null) base.Buy(offer);
        else OnTryToBuySong(this);
    }
}

/// <summary>A song of a list that the player has filtered. It has no number.</summary>
public sealed class SongItemViewFillter : SongItemView
{
    /// <summary>The older lists offer no choice of categories.</summary>
    public static int currentSongListTabCategory => ConfigSongData.EveryCategory;
}

/// <summary>The song that was played last, ready to be played again. A new player gets the first one.</summary>
public sealed class LastPlayItem : SongItemView
{
    public override void OnEnable()
    {
        base.OnEnable();
        if (ConfigManager.Instance.configSongData is not { } songs) return;
        // The session's song may be one that was only chosen, or the song of the day.
        var last = PlayerDataService.Instance.GetPlayerData().LastSongPlayNewID is var (id, qvnID) ? songs.GetSongDataItemById(id, qvnID)
            : null;
        if ((last ?? songs.records.FirstOrDefault()) is { } song) Model = song;
    }
}
