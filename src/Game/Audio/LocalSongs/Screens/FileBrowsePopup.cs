/*
 * Lists folders, files or search hits from FileBrowser and turns a tapped file into a song. List
 * changes arrive in OnListFileDataChanged, which redraws rows, path and note; OnRefreshDone then
 * settles whether an empty list is still loading. A tapped file stops the search, is refused if
 * its song exists, and after the player's yes goes to AudioNoteGenerator, whose callbacks add the
 * song or explain the failure. _showsSearch separates search hits from a folder's content and has
 * to be set before the list is redrawn.
 */
using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

/// <summary>The popup in which the player browses or searches the disk and imports an audio file as a song.</summary>
public sealed class FileBrowsePopup : StateView
{
    private const float FadeSeconds = 0.25f;

    /// <summary>Longer paths are shown by their end.</summary>
    private const int PathLetters = 28;

    public ListFileItem listFileItem = null!;
    public Node backBtn = null!;

    /// <summary>Covers the popup while the notes are made.</summary>
    public UiGroup loading = null!;

    public UiImage progress = null!;

    /// <summary>Turns while there is nothing to show yet.</summary>
    public UiGroup loadingListFile = null!;

    /// <summary>The layout: state 1 does without the path.</summary>
    public UiStates popupVS = null!;

    /// <summary>State 1 while a search runs.</summary>
    public UiStates scanBtnVS = null!;

    public UiText currentPathText = null!;
    public Node empty = null!;

    /// <summary>Which files are offered, or why something is missing from the list.</summary>
    public UiText note = null!;

    /// <summary>
    /// Stays true after a search that found something, so its hits keep showing without path and
    /// back button; only OnHomeBtnClicked clears it.
    /// </summary>
    private bool _showsSearch;

    public override void OnEnable()
    {
        // OnDisable has to remove these same handlers, or enabling the popup again would make each
        // event call them twice.
        FileBrowser.OnListFileDataChanged += OnListFileDataChanged;
        FileBrowser.OnRefreshDone += OnRefreshDone;
        listFileItem.OnItemClicked += OnItemClicked;
        scanBtnVS.Set(0, animated: false);
        popupVS.Set(AbtestController.Instance.GetOptionAb(ABName.AB_LOCAL_SONG) == 1 ? 1 : 0, animated: false);
    }

    public override void OnStart() => OnHomeBtnClicked();

    public override void OnDisable()
    {
        FileBrowser.OnListFileDataChanged -= OnListFileDataChanged;
        FileBrowser.OnRefreshDone -= OnRefreshDone;
        listFileItem.OnItemClicked -= OnItemClicked;
        if (World.IsRunning) FileBrowser.Api.StopSearchFiles();
    }

    public void OnListFileDataChanged(List<FileBrowser.FileData> entries)
    {
        // At the root and among search hits there is no folder to leave, so the path is blank and
        // the back button hidden.
        var isFolder = !_showsSearch && !FileBrowser.IsRoot;
        var path = FileBrowser.CurrentPath;
        loadingListFile.Node.Active = entries.Count == 0;
        empty.Active = false;
        backBtn.Active = isFolder;
        // A path of 40 letters becomes the ellipsis and its last 28; one of exactly 28 is shown
        // whole.
        currentPathText.Text = !isFolder ? "" : path.Length > PathLetters ? "…" + path[^PathLetters..] : path;
        listFileItem.Refresh(entries);
        ShowProblems(FileBrowser.Problems);
    }

    public void OnRefreshDone()
    {
        loadingListFile.Node.Active = false;
        // When something is unreadable the note gives the reason, so the empty sign stays off.
        empty.Active = FileBrowser.ListFileData.Count == 0 && !FileBrowser.Problems.HasFlag(BrowseProblems.Unreadable);
    }

    [Bindable]
    public void OnHomeBtnClicked()
    {
        // Cleared first, because the redraw below reads it. Both handlers are called directly, so
        // the screen is brought up to date even if going to the root raises no event.
        _showsSearch = false;
        scanBtnVS.Set(0, animated: false);
        FileBrowser.GoToRoot();
        OnListFileDataChanged(FileBrowser.ListFileData);
        OnRefreshDone();
    }

    [Bindable]
    public void BackBtnClick()
    {
        if (!FileBrowser.IsRoot)
        {
            FileBrowser.OnUpButtonPressed();
            return;
        }

        loadingListFile.Node.Active = false;
        backBtn.Active = false;
    }

    [Bindable]
    public void OnScanBtnClicked()
    {
        if (FileBrowser.Api.IsSearching)
        {
            StopSearch();
            return;
        }

        _showsSearch = true;
        scanBtnVS.Set(1, animated: false);
        FileBrowser.StartSearch(WhileEnabled(() =>
        {
            // Read before EndSearch, which goes home when nothing was found and so may change both
            // the list and the problems.
            var hasFound = FileBrowser.ListFileData.Count > 0;
            // Every disk has some folders that cannot be read; only the sizes are news here.
            var problems = FileBrowser.Problems & BrowseProblems.WrongSize;
            EndSearch();
            // Has to follow EndSearch, as going home writes a note of its own. Nothing found with
            // WrongSize keeps the size note; nothing found without it shows own.none_found.
            ShowProblems(problems);
            if (!hasFound && problems == BrowseProblems.None) ShowNote("own.none_found", Look.Gold);
        }));
    }

    public void StopSearch()
    {
        if (!FileBrowser.Api.IsSearching) return;
        FileBrowser.Api.StopSearchFiles();
        EndSearch();
    }

    public void OnItemClicked(FileItem row)
    {
        // While the cover is up, an import is running or its error is being shown, and a tap must
        // not start another.
        if (row.Data is not { } file || loading.Node.Active) return;
        StopSearch();
        var url = LocalAudio.UrlOf(file.path);
        if (LocalSong.IsExist(url))
        {
            ShowMessage(
                new MessagePopupData { type = MessagePopupType.Ok, title = Localization.Get("325"), content = Localization.Get("791") });
            return;
        }

        AnalyticsHelper.LogNormalAnalytic(UploadLocalContent.POPUPIMPORT_SHOW);
        ShowMessage(new MessagePopupData
        {
            type = MessagePopupType.Import,
            title = Localization.Get("786"),
            content = file.name,
            OnConfirm = () =>
            {
                AnalyticsHelper.LogNormalAnalytic(UploadLocalContent.POPUPIMPORT_YES);
                GenerateLocalSongData(url);
            },
            OnNo = () => AnalyticsHelper.LogNormalAnalytic(UploadLocalContent.POPUPIMPORT_NO),
        });
    }

    /// <summary>The song is added even when the player closes the popup meanwhile.</summary>
    public void GenerateLocalSongData(string url)
    {
        // Only the progress is tied to the popup being enabled. The two results check IsOpen
        // themselves, after the work that has to happen either way.
        AudioNoteGenerator.GetNoteData(url, OnImported, OnFailed, () => ShowLoading(true), WhileEnabled<float>(ShowProgress));

        void OnImported()
        {
            LocalSong.AddLocalSong(url);
            var quantity = LocalSong.LocalSongPackData?.songDataItems.Count ?? 0;
            AnalyticsHelper.LogNormalAnalytic(UploadLocalContent.IMPORT_SUCCESS, "quantity", EventText.Of(quantity));
            if (!IsOpen) return;
            ShowLoading(false);
            Close();
        }

        void OnFailed(string error)
        {
            AnalyticsHelper.LogNormalAnalytic(UploadLocalContent.IMPORT_FAIL);
            if (!IsOpen)
            {
                // A popup could land in the middle of a song.
                ToastMessage.Instance.ShowText(LocalAudio.Explain(url, error));
                return;
            }

            // The cover stays up behind this message and goes when the message is closed.
            ShowMessage(new MessagePopupData
            {
                type = MessagePopupType.Ok,
                title = Localization.Get("787"),
                content = LocalAudio.Explain(url, error),
                OnClose = WhileEnabled(() => ShowLoading(false)),
            });
        }
    }

    public void ShowLoading(bool isShown)
    {
        // A fade or progress tween left running would overwrite the values set below.
        Tween.Kill(loading);
        Tween.Kill(progress);
        loading.Node.Active = isShown;
        progress.FillAmount = 0;
        if (isShown) Tween.Between(loading, 0, 1, FadeSeconds, alpha => loading.Alpha = alpha);
    }

    private static void ShowMessage(MessagePopupData message) => ViewFramework.OpenPopup(nameof(Scenes.MessagePopup), message);

    private void ShowProgress(float share)
    {
        Tween.Kill(progress);
        // Starts from the fill now shown, so a new report causes no jump: with 0.2 shown and 0.6
        // reported, it runs from 0.2 to 0.6 in half a second.
        Tween.Between(progress, progress.FillAmount, share, 2 * FadeSeconds, amount => progress.FillAmount = amount);
    }

    private void EndSearch()
    {
        scanBtnVS.Set(0, animated: false);
        if (FileBrowser.ListFileData.Count == 0) OnHomeBtnClicked();
    }

    private void ShowProblems(BrowseProblems problems)
    {
        // The first match wins: WrongSize together with BadLink shows own.wrong_size. Without any
        // of the three the muted standard text appears.
        var key = problems.HasFlag(BrowseProblems.Unreadable) ? "own.unreadable"
            : problems.HasFlag(BrowseProblems.WrongSize) ? "own.wrong_size"
            : problems.HasFlag(BrowseProblems.BadLink) ? "own.bad_link" : null;
        ShowNote(key ?? "269", key == null ? Look.Mute : Look.Gold);
    }

    private void ShowNote(string key, Color color)
    {
        note.SetKey(key, FileBrowser.MIN_FILE_SIZE, FileBrowser.MAX_FILE_SIZE + 1);
        note.Color = color;
    }
}
