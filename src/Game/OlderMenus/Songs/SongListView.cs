/*
 * Shows the song catalogue in one list whose first rows may belong to other features. ShowSongs
 * gathers the songs and the due feature rows, then sets the count; the list calls NewRow for a
 * row's content. Both lists must therefore be filled before SetCount, and an index below the
 * number of features means a feature row. Subclasses change the content through FindSongs and
 * HasFeatures, and the reaction to a tap through OnSongClicked.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The classic song list: the whole catalogue, below the rows of other features.</summary>
public partial class SongListView : Component
{
    /// <summary>Its first template is the song's row. Each further one is a row at the top of the first list.</summary>
    public UiList list = null!;
    public Node empty = null!;

    private readonly List<string> _features = [];
    private List<ConfigSongDataItem> _songs = [];
    /// <summary>
    /// OnEnable comes before OnStart the first time, when the list does not know NewRow yet. Only
    /// later enablings refresh from there.
    /// </summary>
    private bool _isBuilt;

    /// <summary>The rows of other features are shown.</summary>
    protected virtual bool HasFeatures => true;

    public override void OnEnable()
    {
        MessageBusType[] changes =
        [
            MessageBusType.ResetSongsList, MessageBusType.SongListChanged, MessageBusType.RefreshSongList, MessageBusType.ProductPurchased,
            MessageBusType.ChartNotifySale, MessageBusType.SwitchGameMode,
        ];
        // The songs are looked up anew for each change, but the player stays at the same place in
        // the list.
        foreach (var change in changes) this.Listen(change, () => ShowSongs(keepsPlace: true));
        SongCardUGUI.RefreshWhenChanged(this, list);
        this.Listen(MessageBusType.OnBuySong, EndLesson);
        if (_isBuilt) ShowSongs(keepsPlace: true);
    }

    public override void OnStart()
    {
        list.Show(0, NewRow);
        _isBuilt = true;
        ShowSongs(keepsPlace: false);
        StartRoutine(PointAtPremiumSong());
    }

    /// <summary>
    /// Until the configuration is there the list is empty, which shows the empty sign instead of
    /// failing.
    /// </summary>
    protected virtual List<ConfigSongDataItem> FindSongs() => ConfigManager.Instance.configSongData?.GetAllSong() ?? [];

    /// <summary>
    /// A tap on a song shows that the player needs no more pointing. An override that leaves out
    /// the base call keeps the lesson open.
    /// </summary>
    protected virtual void OnSongClicked(SongCardUGUI card, ConfigSongDataItem song) => EndLesson();

    protected void ShowSongs(bool keepsPlace)
    {
        _songs = FindSongs();
        _features.Clear();
        // Template 0 is the song's own row and is skipped. Names are kept because NewRow asks the
        // list for a row by its template's name.
        if (HasFeatures) _features.AddRange(list.Templates.Skip(1).Where(IsDue).Select(static row => row.Name));
        empty.Active = _songs.Count == 0;
        list.SetCount(_features.Count + _songs.Count, resetPosition: !keepsPlace);
    }

    /// <summary>
    /// A row without a SongPack is always due. One with it needs a pack that is due and a player
    /// without the VIP pass.
    /// </summary>
    private static bool IsDue(Node row) => !row.Get<SongPack>().Alive() || (SongPack.IsDue && !PlayerDataService.Instance.GetVipPass());

    private Node NewRow(UiList owner, int index)
    {
        if (index < _features.Count) return owner.NewRow(_features[index]);
        // With 2 feature rows, index 5 is the song at place 3, which the card numbers as 4.
        var place = index - _features.Count;
        var card = owner.NewRow(owner.Templates[0].Name).Need<SongItemView>();
        card.Index = place + 1;
        card.Model = _songs[place];
        // The list may hand out a card that already has the handler. Removing it first, which does
        // nothing on a new card, keeps one tap from being answered twice.
        card.OnSongPlayClicked -= OnSongClicked;
        card.OnSongPlayClicked += OnSongClicked;
        return card.Node;
    }
}
