using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The result screen's list: the rank and the friends, the rewards, a few suggested songs and a promoted album among them.
/// </summary>
public sealed class ResultSuggestions : Component
{
    /// <summary>A bought album leaves a gap for this long, so that a double click does not reach the song that moves up.</summary>
    private const float GapSeconds = 0.6f;

    /// <summary>A player who goes straight on hears no preview.</summary>
    private const float SecondsBeforePreviews = 4;

    private const float ScrollSeconds = 0.4f;
    private const string Card = "ItemSong4";

    /// <summary>
    /// Rows of other features. Each is placed once its template "Result/Rows/NAME" exists, and fills itself when enabled.
    /// </summary>
    private static readonly string[] LeadingRows = [nameof(NextRankResultView), "FacebookResultController"];

    public UiList list = null!;

    /// <summary>An inactive node that holds the templates of the leading rows.</summary>
    public Node featureRows = null!;

    /// <summary>On an inactive node, since enabling it stops the menu music.</summary>
    public AutoSongPlayer previews = null!;

    private readonly List<(string Template, Action<Node>? Fill)> _rows = [];
    private List<ConfigSongDataItem> _songs = [];
    private bool _arePreviewsOver;

    public override void OnEnable()
    {
        SongCardUGUI.RefreshWhenChanged(this, list);
        this.Listen(MessageBusType.OnPlayPreview, ShowHeardSong);
        this.Listen(MessageBusType.HideTournamentCard, () => RemoveRow(nameof(NextRankResultView)));
        this.Listen(MessageBusType.OnButtonPlayPreviewDidTap, EndPreviews);
        this.Listen(MessageBusType.OnButtonPausePreviewDidTap, EndPreviews);
    }

    public override void OnDisable()
    {
        EndPreviews();
        // The home would let it play on. There is none while the game quits.
        if (PlaySongPreviewManager.Instance is { } preview) preview.EndPreview();
    }

    /// <summary>
    /// Pulses the songs' play buttons and then plays their previews in turn, until the player picks one or a popup opens.
    /// </summary>
    public IEnumerator Introduce()
    {
        if (!Node.Active) yield break;
        foreach (var button in Node.AllInChildren<ButtonZoomAnimation>()) button.StartZoomAnimation();
        yield return Wait.RealSeconds(SecondsBeforePreviews);
        yield return Wait.While(static () => Overlays.Any || AdHelper.Instance.IsBusy);
        if (_arePreviewsOver || _songs.Count == 0 || AudioEffectManager.Instance.IsMusicMuted) yield break;
        previews.Node.Active = true;
        previews.updateSongListAndPlay(_songs);
        yield return Wait.Until(() => _arePreviewsOver || Overlays.Any || AdHelper.Instance.IsBusy);
        if (_arePreviewsOver) yield break;
        EndPreviews();
        PlaySongPreviewManager.Instance.EndPreview();
        AudioEffectManager.Instance.WaitForPlayBGSong();
    }

    public void Fill(ConfigSongDataItem played, ConfigSongDataItem next)
    {
        NextRankResultView.FinishRankProcess = null;
        _rows.Clear();
        var isKid = ABTestManager.Instance.IsInKidMode;
        // Nobody else plays the player's own files.
        if (!isKid && played.Types_S != SongTypes.AUTO_GENERATED) AddLeadingRows();
        if (RewardStrip.HasTiles) _rows.Add((nameof(RewardStrip), null));
        _songs = SongSuggestions.After(played, next);
        if (_songs.Count > 0) _rows.Add(("Heading", null));
        var firstSong = _rows.Count;
        foreach (var (index, song) in _songs.Index()) _rows.Add((Card, row => FillCard(row.Need<SongCardUGUI>(), song, index)));
        if (!isKid) AddAlbum(firstSong);
        list.Show(_rows.Count, NewRow);
    }

    private static void FillCard(SongCardUGUI card, ConfigSongDataItem song, int index)
    {
        card.tempPos = index + 1;
        card.from = "result";
        card.Model = song;
    }

    private void AddLeadingRows()
    {
        foreach (var name in LeadingRows)
        {
            if (!(name == nameof(NextRankResultView) ? NextRankResultView.IsDue : SocialSdk.HasOthers)) continue;
            if (Template.TryFind("Result/Rows/" + name) is not { } template) continue;
            var source = template.Build(featureRows);
            source.Name = name;
            source.Active = false;
            list.Templates.Add(source);
            _rows.Add((name, null));
        }
    }

    /// <summary>The first promoted album that the player lacks.</summary>
    private void AddAlbum(int firstSong)
    {
        var player = PlayerDataService.Instance;
        var pack = PromoteAlbumHelper.ActiveAlbums
            .Select(id => ConfigManager.Instance.configSongPack?.records.Find(album => $"{album.id}" == id))
            .FirstOrDefault(album => album != null && !player.CheckSongPackBought(album));
        if (pack == null || player.GetVipPass()) return;
        var place = firstSong + (PromoteAlbumHelper.GetAlbumConfig($"{pack.id}") ?? new()).promoteResultPosition;
        _rows.Insert(Math.Clamp(place, firstSong, _rows.Count), (nameof(SongPackPromoteView), row => FillAlbum(row, pack)));
    }

    private void FillAlbum(Node row, ConfigSongPackItem pack)
    {
        var card = row.Need<SongPackPromoteView>();
        card.Init(null, pack);
        card.OnHidden = () => Tween.Call(this, GapSeconds, () => RemoveRow(nameof(SongPackPromoteView)));
    }

    private Node NewRow(UiList rows, int index)
    {
        var row = rows.NewRow(_rows[index].Template);
        _rows[index].Fill?.Invoke(row);
        return row;
    }

    /// <summary>Only the first rows are in view at first.</summary>
    private void ShowHeardSong()
    {
        var song = _songs.FindIndex(static song => song.id == PlaySongPreviewManager.Instance.idSongPlay);
        if (song < 0 || !previews.Node.Active || _arePreviewsOver) return;
        // A card must not slip away from under the pointer, nor from the keyboard's focus.
        if (list.Node.Rect!.Contains(Touches.Hover) || UiFocus.Current?.IsWithin(list.Node) == true) return;
        var row = _rows.Index().Where(static row => row.Item.Template == Card).ElementAt(song).Index;
        list.ScrollTo(row, ScrollSeconds);
    }

    /// <summary>The empty list also drops the answer for a preview that is still loading.</summary>
    private void EndPreviews()
    {
        _arePreviewsOver = true;
        previews.updateSongListAndPlay([]);
        previews.CancelPreviousRoutine();
    }

    private void RemoveRow(string template)
    {
        if (_rows.RemoveAll(row => row.Template == template) > 0) list.SetCount(_rows.Count);
    }
}
