/*
 * Checks how songs are fetched ahead of play, through the one shared PreDownloadSongManager. The
 * first class runs against a fake web: a test puts files there or makes paths fail, starts the
 * download, waits until the background work is over, and then compares the announced states, the
 * requests made and the files on disk. The second class does the same with the local content
 * service and a restart. Because announcements and retries come later than the call that causes
 * them, each check has to follow a wait.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Content;
using static Starlume.PreDownloadState;

namespace Starlume.Game.Tests;

public sealed class PreDownloadTests : IDisposable
{
    private readonly GameDriver _game = new();
    private readonly FakeWeb _web = new();
    /// <summary>
    /// Holds the second element of each DonePredownloadSong message, in order of arrival. The
    /// song's key is not looked at, so an announcement for another song would be listed too.
    /// </summary>
    private readonly List<PreDownloadState> _announced = [];
    /// <summary>
    /// The id 900 comes back as the text "900" in Download, and the two file names are the paths
    /// that the tests look for in _web.Asked. A change here has to be made there as well.
    /// </summary>
    private readonly ConfigSongDataItem _song =
        new() { id = 900, urlAudioFile = FakeWeb.Host + "a.ogg", urlNoteData = FakeWeb.Host + "a.mid" };

    public PreDownloadTests() =>
        MessageBus.Instance.Subscribe(MessageBusType.DonePredownloadSong,
            message => _announced.Add((PreDownloadState)((object[])message.data!)[1]));

    private static PreDownloadSongManager Manager => PreDownloadSongManager.Instance;

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Asks twice on purpose: the lists expected by the tests hold a single DOWNLOADING, so a
    /// second request for a song on its way must not be announced again.
    /// </summary>
    private void Download()
    {
        Manager.DownloadSong(_song);
        Manager.DownloadSong(_song);
        _game.Until(() => !Manager.IsDownloading("900") && !Background.IsBusy);
        _game.Settle();
    }

    [Fact]
    public void OnlyTheMissingFileIsFetched()
    {
        Assert.Equal(DONE, Manager.CheckSongState(GameDriver.Song(101)));
        // A single byte under the audio's file name is enough for DOWNLOADED_SONG, so only the
        // chart is left to fetch.
        FileUtilities.SaveFile([1], _song.GetAudioFileName());
        Assert.Equal(DOWNLOADED_SONG, Manager.CheckSongState(_song));
        _web.Put("a.mid", "notes");
        Download();
        Assert.Equal([DOWNLOADING, DONE], _announced);
        // The filter keeps requests that the game makes for other files out of the comparison.
        Assert.Equal(["a.mid"], _web.Asked.Where(path => path.StartsWith("a.")));
        Assert.Equal("notes", File.ReadAllText(_song.GetLocalNoteDataPath()));
    }

    [Fact]
    public void AFailureIsReportedOnceDespiteTheRetries()
    {
        _web.Put("a.mid", "notes");
        _web.Failing.Add("a.ogg");
        Download();
        // The download can be over for the manager while retries are still to come. Waiting for
        // the third request gives a late retry the chance to add a second announcement or popup,
        // which the checks below would catch.
        _game.Until(() => _web.Asked.Count(path => path == "a.ogg") == 3 && !Background.IsBusy, 20);
        _game.Settle();
        Assert.Equal([DOWNLOADING, EMPTY], _announced);
        Assert.Equal("The music could not be downloaded", Assert.Single(SceneTree.FindAll<MessagePopup>()).content.Text);
    }

    [Fact]
    public void ARetryThatBringsTheFileMakesTheDownloadASuccess()
    {
        _web.Put("a.mid", "notes");
        _web.Put("a.ogg", "audio");
        // A path in Failing fails even though the file has been put there, so clearing the list is
        // all it takes to make a later attempt succeed.
        _web.Failing.Add("a.ogg");
        Manager.DownloadSong(_song);
        // The first attempt must have been made and ended before the fault is lifted, or it could
        // succeed by itself and no retry would be tested.
        _game.Until(() => _web.Asked.Contains("a.ogg") && !Background.IsBusy);
        _web.Failing.Clear();
        Download();
        Assert.Equal([DOWNLOADING, DONE], _announced);
        Assert.False(Overlays.Any);
    }

    [Fact]
    public void AFailureIsNoNewsOnceAGameHasLoadedTheSong()
    {
        _web.Failing.Add("a.mid");
        Manager.DownloadSong(_song);
        // Sets by hand the state that a game leaves after loading the song, while the download is
        // still under way. Its later failure must neither take DONE back nor show an overlay.
        Manager.UpdateSongState(_song, DONE);
        _game.Until(() => _web.Asked.Count(path => path == "a.mid") == 3 && !Background.IsBusy, 20);
        _game.Settle();
        Assert.Equal((DONE, false), (Manager.CheckSongState(_song), Overlays.Any));
    }

    [Fact]
    public void AChartThatDoesNotComeSendsOneEvent()
    {
        var log = EventLog.Listen();
        _web.Failing.Add("a.mid");
        Download();
        // Three failed requests, and two calls in Download, must still add up to one event.
        _game.Until(() => _web.Asked.Count(path => path == "a.mid") == 3 && !Background.IsBusy, 20);
        _game.Settle();
        Assert.Single(log.Names, "get_midi_fail");
    }

    [Fact]
    public void AFullDiskSavesNoAudioAndAllowsAnotherTry()
    {
        _web.Put("a.mid", "notes");
        // The audio has 2 × 1,048,576 bytes, as much as the whole free space of 2 megabytes
        // reported below.
        _web.Put("a.ogg", new byte[2 * 1024 * 1024]);
        Device.FreeMegabytes = static () => 2;
        Download();
        Assert.Equal([DOWNLOADING, EMPTY], _announced);
        Assert.False(File.Exists(_song.GetLocalAudioFilePath()));
        Assert.NotNull(SceneTree.Find<NoticeStoragePopUp>());
    }

    [Fact]
    public void ACardOffersMembersTheDownloadUntilItsSongIsThere()
    {
        var card = SceneTree.FindAll<SongCardUGUI>().First(card => SongOffer.Of(card.Model).IsOpen);
        var mark = card.download!;
        Assert.False(mark.button.Active);
        card.Model.urlAudioFile = _song.urlAudioFile;
        // With the chart marked as present, only the audio is missing, and the refreshed card
        // shows its download button.
        Manager.UpdateSongState(card.Model, DOWNLOADED_MIDI);
        card.Refresh();
        _web.Put("a.ogg", "audio");
        _game.Tap("Download");
        // The tap has opened the offer instead of starting a download, so the state is unchanged.
        Assert.Equal((DOWNLOADED_MIDI, "song_download"), (Manager.CheckSongState(card.Model), VipSubPopup5.currentPlacement));
        // Once the purchase is made, the download goes ahead without a second tap on the card.
        _game.Tap("Buy");
        _game.Tap("Explore");
        _game.Until(() => !mark.button.Active && !mark.busy.Active);
        Assert.Equal("audio", File.ReadAllText(card.Model.GetLocalAudioFilePath()));
    }

    [Fact]
    public void AGameWaitsForASongThatIsOnItsWay()
    {
        var shipped = GameDriver.Song(101);
        var song = shipped.Clone();
        (song.id, song.qvnID, song.forceLinkS3) = (0, "elsewhere", 1);
        (song.urlAudioFile, song.urlNoteData) = (_song.urlAudioFile, _song.urlNoteData);
        // The state is set without starting a download, so the game has to wait for the
        // announcement sent below.
        Manager.UpdateSongState(song, DOWNLOADING);
        GameDriver.ChooseSong(song);
        _game.WaitFor(Scenes.GamePlay);
        _game.Run(2);
        Arrive(shipped.urlNoteData, shipped.versionNoteData, song.GetNoteDataName());
        Arrive(shipped.urlAudioFile, shipped.versionAudioFile, song.GetAudioFileName());
        // Both files must be in place before this is sent, since the game starts to load on
        // hearing it. The data is the song's key followed by its state.
        MessageBus.Annouce(new Message(MessageBusType.DonePredownloadSong, new object[] { "elsewhere", DONE }));
        _game.Until(_game.TapStartTile);
        Assert.DoesNotContain(_web.Asked, path => path.StartsWith("a."));

        static void Arrive(string url, float version, string name) =>
            FileUtilities.SaveFile(File.ReadAllBytes(GlobalService.Instance.ShippedFile(url, (int)version)!), name);
    }

    [Fact]
    public void OfflineOnlyTheNoticeShows()
    {
        Device.IsForcedOffline = true;
        Manager.DownloadSong(_song);
        _game.Settle();
        // Not even DOWNLOADING is announced, so listeners do not see a download begin that cannot
        // take place.
        Assert.Empty(_announced);
        Assert.Equal(Localization.Get("140"), SceneTree.Find<MessagePopup>()!.content.Text);
    }
}

/// <summary>The same with the content service.</summary>
public class PreDownloadServiceTests
{
    [Fact]
    public void ASongOfTheContentServiceIsFetchedOnceAndPlaysOffline()
    {
        using var game = LocalServices.StartGame();
        LocalServices.WhileTimeStandsStill(() => QVNHelper.Instance.CurrentInitState == Music.QVN.InitState.Successful);
        // This call also sets forceLinkS3 to 0, so it has to come before the download is started.
        Assert.Equal(EMPTY, State());
        PreDownloadSongManager.Instance.DownloadSong(GameDriver.Song(109));
        Assert.Equal(DOWNLOADING, State());
        LocalServices.WhileTimeStandsStill(() => State() == DONE);
        // After the restart, DONE can only come from what was saved on disk.
        game.Restart();
        Assert.Equal(DONE, State());
        Device.IsForcedOffline = true;
        game.PlaySong(109);

        static PreDownloadState State()
        {
            GameDriver.Song(109).forceLinkS3 = 0;
            return PreDownloadSongManager.Instance.CheckSongState(GameDriver.Song(109));
        }
    }
}
