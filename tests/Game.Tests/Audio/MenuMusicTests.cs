/*
 * Checks what the menus let the player hear: their own music, the preview of a song card, or
 * nothing. xUnit makes a new instance for each test, so the constructor opens the menu scene in a
 * new headless world and Dispose ends it. The tests call the audio and preview managers, let game
 * time pass with Run, Step or Until, and read two audio sources of one node. Preview messages are
 * collected from before the scene opens, so a test that compares the whole list also sees those of
 * the opening.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Audio;

public sealed class MenuMusicTests : IDisposable
{
    private readonly Headless _world = new();
    /// <summary>
    /// Keeps message types in the order of arrival. One test compares the whole list, so another
    /// subscription in the constructor could change its result.
    /// </summary>
    private readonly List<MessageBusType> _heard = [];
    private readonly ConfigSongDataItem _song =
        new() { id = 101, songName = "Ode", urlAudioFile = "https://songs.example/ode_to_joy.ogg", versionAudioFile = 1 };

    public MenuMusicTests()
    {
        MessageBus.Instance.Initialize();
        foreach (var type in (MessageBusType[])[MessageBusType.OnStopPreview, MessageBusType.OnPlayPreview,
            MessageBusType.FailToLoadPreview])
            MessageBus.Instance.Subscribe(type, message => _heard.Add(message.messageType));
        SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3);
        // The tests compare Music.Clip with bgEffect, so the usual clip has to be there before
        // they begin.
        _world.Until(static () => AudioEffectManager.Instance.bgEffect.Alive());
    }

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// Picks a source by its position among the node's audio sources. One more source placed before
    /// the fourth would make Preview point at another.
    /// </summary>
    private static AudioSource Source(int index) => AudioEffectManager.Instance.Node.Components.OfType<AudioSource>().ElementAt(index);

    private static AudioSource Music => Source(0);
    private static AudioSource Preview => Source(3);

    /// <summary>
    /// The start falls about three seconds after the change: still silent at 2.8 s, playing at 2.8
    /// + 0.4 = 3.2 s. Four seconds in the game scene outlast that delay, so a late start would be
    /// noticed.
    /// </summary>
    [Fact]
    public void Music_starts_after_a_change_of_screens_and_is_silent_in_a_game()
    {
        Assert.True(Music.IsPlaying);
        AudioEffectManager.Instance.StopBG(fade: false);
        SceneManager.Instance.OpenScene(Scenes.ResultUI);
        _world.Run(2.8);
        Assert.False(Music.IsPlaying);
        _world.Run(0.4);
        Assert.True(Music.IsPlaying);
        SceneManager.Instance.OpenScene(Scenes.GamePlay);
        _world.Run(4);
        Assert.False(Music.IsPlaying);
    }

    /// <summary>
    /// The music is stopped first, so that it can only be the intro that brings it back, with a
    /// network or without.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_first_screens_have_music_also_when_their_song_does_not_come(bool isOffline)
    {
        Device.IsForcedOffline = isOffline;
        AudioEffectManager.Instance.StopBG(fade: false);
        Assert.False(Music.IsPlaying);
        AudioEffectManager.Instance.PlaySoundIntro();
        _world.Until(static () => Music.IsPlaying);
        Assert.False(AudioEffectManager.Instance.InIntro);
    }

    /// <summary>
    /// The preference and MuteBGSound are set as a pair. Four seconds on the next screen outlast
    /// the delay after which music would start there; once switched on, it has to play within 0.1 s
    /// without another change of screens.
    /// </summary>
    [Fact]
    public void The_players_switch_holds_over_changes_of_screens()
    {
        Prefs.SetInt("soundbackground", 0);
        AudioEffectManager.Instance.MuteBGSound(true);
        _world.Run(2);
        Assert.False(Music.IsPlaying);
        SceneManager.Instance.OpenScene(Scenes.ResultUI);
        _world.Run(4);
        Assert.False(Music.IsPlaying);
        Prefs.SetInt("soundbackground", 1);
        AudioEffectManager.Instance.MuteBGSound(false);
        _world.Run(0.1);
        Assert.True(Music.IsPlaying);
    }

    [Fact]
    public void Music_that_is_switched_off_does_not_sound_at_the_next_start()
    {
        // The old manager goes before the preference is written, so the one that Instance gives
        // next has to take the choice from the preference.
        AudioEffectManager.Instance.Node.DestroyNow();
        Prefs.SetInt("soundbackground", 0);
        _world.Until(static () => AudioEffectManager.Instance.bgEffect.Alive());
        _world.Run(0.1);
        Assert.False(Music.IsPlaying);
    }

    [Fact]
    public void Switching_the_music_off_ends_a_preview_and_no_card_shows_it()
    {
        PlaySongPreviewManager.Instance.PlayPreview(_song);
        _world.Until(() => Preview.IsPlaying);
        AudioEffectManager.Instance.MuteBGSound(true);
        _world.Step(2);
        Assert.Equal((false, false), (Preview.IsPlaying, PlaySongPreviewManager.Instance.IsSongPlaying(_song.id, _song.qvnID)));
        Assert.Equal(MessageBusType.OnStopPreview, _heard[^1]);
    }

    /// <summary>
    /// The music is asked for while the preview loads, and a fade up to 1 once it plays. Both songs
    /// share an address, so the id tells which of them counts as playing.
    /// </summary>
    [Fact]
    public void Music_that_is_due_neither_takes_the_place_of_a_preview_nor_sounds_with_it()
    {
        GlobalService.Instance.CurrentSongPlay =
            new ConfigSongDataItem { id = 102, songName = "Other", urlAudioFile = _song.urlAudioFile, versionAudioFile = 1 };
        PlaySongPreviewManager.Instance.PlayPreview(_song);
        AudioEffectManager.Instance.PlayBGwithCache();
        _world.Until(() => Preview.IsPlaying);
        AudioEffectManager.Instance.FadeVolumeBGMusic(1, 0.1f, forceMute: false, 0.5f);
        _world.Run(0.2);
        Assert.Equal((0f, true), (Music.Volume, PlaySongPreviewManager.Instance.IsSongPlaying(_song.id, "")));
    }

    /// <summary>
    /// An empty address yields no clip. The music is requested straight after the preview, and the
    /// failed preview must not hold it back.
    /// </summary>
    [Fact]
    public void A_preview_that_cannot_be_had_gives_way_to_the_music()
    {
        AudioEffectManager.Instance.StopBG(fade: false);
        PlaySongPreviewManager.Instance.PlayPreview(
            new ConfigSongDataItem { id = 102, songName = "None", urlAudioFile = "", versionAudioFile = 1 });
        AudioEffectManager.Instance.PlayBGwithCache();
        _world.Until(static () => Music.IsPlaying);
    }

    /// <summary>
    /// No step lies between the three calls, so the later ones must not count as the tap that stops
    /// a preview. The extra 0.5 s gives a second start time to show.
    /// </summary>
    [Fact]
    public void Hurried_taps_on_a_card_start_its_preview_once()
    {
        for (var tap = 0; tap < 3; tap++) PlaySongPreviewManager.Instance.PlayPreview(_song);
        _world.Until(() => Preview.IsPlaying && !Background.IsBusy);
        _world.Run(0.5);
        Assert.Single(_heard, MessageBusType.OnPlayPreview);
    }

    /// <summary>
    /// The song counts as playing as soon as it is asked for, before its clip is heard. StopBG
    /// therefore has to end the pending request as well as the sound.
    /// </summary>
    [Fact]
    public void A_song_that_comes_after_the_music_was_stopped_keeps_silent()
    {
        AudioEffectManager.Instance.PlayBGwithCache(_song);
        _world.Step(2);
        Assert.True(PlaySongPreviewManager.Instance.IsSongPlaying(_song.id, ""));
        AudioEffectManager.Instance.StopBG(fade: false);
        // Alternates game time with waiting for background work, one second in all, so that a
        // finished load can be taken up and start further work.
        for (var part = 0; part < 10; part++)
        {
            _world.Run(0.1);
            _world.Until(static () => !Background.IsBusy);
        }

        Assert.False(Music.IsPlaying);
    }

    /// <summary>
    /// Duck meets music that is already stopped, so Restore has to start it and not merely raise
    /// its volume.
    /// </summary>
    [Fact]
    public void Music_that_an_offer_has_kept_from_starting_comes_after_it()
    {
        AudioEffectManager.Instance.StopBG(fade: false);
        MenuMusic.Duck(0.1f);
        _world.Run(0.2);
        MenuMusic.Restore(0.1f);
        _world.Run(1);
        Assert.Equal((true, 0.5f), (Music.IsPlaying, Music.Volume));
    }

    /// <summary>
    /// Under a preview the music runs on at volume 0, and the second tap brings it back to 0.5.
    /// FailToLoadPreview ends the list of messages although the preview did play.
    /// </summary>
    [Fact]
    public void A_preview_plays_over_the_silent_music_and_a_second_tap_stops_it()
    {
        PlaySongPreviewManager.Instance.PlayPreview(_song);
        _world.Until(() => Preview.IsPlaying);
        Assert.Equal((0f, true), (Music.Volume, Music.IsPlaying));
        PlaySongPreviewManager.Instance.PlayPreview(_song);
        _world.Step(2);
        Assert.Equal((0.5f, true, false), (Music.Volume, Music.IsPlaying, Preview.IsPlaying));
        Assert.Equal([MessageBusType.OnStopPreview, MessageBusType.OnPlayPreview, MessageBusType.OnStopPreview,
            MessageBusType.FailToLoadPreview], _heard);
    }

    /// <summary>
    /// A clip other than bgEffect shows that the song has replaced the usual music. After Reset,
    /// the second request has to mark the card as playing although the song is already there.
    /// </summary>
    [Fact]
    public void The_song_that_was_played_goes_on_in_the_menus_and_its_card_shows_it()
    {
        GlobalService.Instance.CurrentSongPlay = _song;
        AudioEffectManager.Instance.PlayBGwithCache();
        _world.Until(() => Music.Clip != AudioEffectManager.Instance.bgEffect);
        Assert.True(Music.IsPlaying && PlaySongPreviewManager.Instance.IsSongPlaying(_song.id, _song.qvnID));
        PlaySongPreviewManager.Instance.Reset();
        AudioEffectManager.Instance.PlayBGwithCache();
        _world.Run(0.1);
        Assert.True(PlaySongPreviewManager.Instance.IsSongPlaying(_song.id, _song.qvnID));
        // Its card offers to stop it.
        PlaySongPreviewManager.Instance.PlayPreview(_song);
        _world.Run(1.5);
        Assert.False(Music.IsPlaying);
    }

    /// <summary>
    /// The requests are two steps apart, so that later ones can arrive during the load that the
    /// first began. They must not leave the music muted.
    /// </summary>
    [Fact]
    public void A_song_that_is_asked_for_again_while_its_preview_loads_is_heard()
    {
        var test =
            new AbTestModel
            {
                abName = nameof(ABName.AB_REPLACE_BG_MUSIC),
                state = "FOCUS",
                applyFor = "all",
                focusOp = 0,
                listData = ["preview"],
            };
        AbtestController.Instance.listAllAbtestModel.Add(test);
        _song.urlPreview = _song.urlAudioFile;
        for (var request = 0; request < 3; request++)
        {
            AudioEffectManager.Instance.PlayBGwithCache(_song);
            _world.Step(2);
        }

        _world.Until(() => Music.Clip != AudioEffectManager.Instance.bgEffect);
        Assert.Equal((false, true), (AudioEffectManager.Instance.IsMusicMuted, Music.IsPlaying));
    }

    /// <summary>
    /// Three failures are covered: no address, no address but a content id, and a stored file that
    /// is not audio. Each falls back to the usual clip at 0.5.
    /// </summary>
    [Theory]
    [InlineData("", "")]
    [InlineData("", "withdrawn")]
    [InlineData("broken.mp3", "")]
    public void A_song_that_cannot_be_had_does_not_leave_the_menus_silent(string file, string contentId)
    {
        var missing = new ConfigSongDataItem { id = 102, songName = "None", urlAudioFile = file, qvnID = contentId, versionAudioFile = 1 };
        // The three bytes lie under the name that the song gives its audio file, so the load can
        // find them and then fail on their content.
        if (file.Length > 0) FileUtilities.SaveFile([1, 2, 3], missing.GetAudioFileName());
        GlobalService.Instance.CurrentSongPlay = missing;
        AudioEffectManager.Instance.StopBG(fade: false);
        AudioEffectManager.Instance.PlayBGwithCache();
        _world.Until(static () => Music.IsPlaying);
        Assert.Equal((AudioEffectManager.Instance.bgEffect, 0.5f), (Music.Clip, Music.Volume));
        Assert.False(PlaySongPreviewManager.Instance.IsSongPlaying(missing.id, missing.qvnID));
    }

    [Fact]
    public void Another_page_ends_the_preview_and_has_the_music_back()
    {
        GlobalService.Instance.CurrentSongPlay = _song;
        AudioEffectManager.Instance.PlayBGwithCache();
        _world.Until(() => Music.Clip != AudioEffectManager.Instance.bgEffect);
        // Has the same address as the song behind it, so the ids 101 and 102 alone tell the two
        // cards apart.
        var other = new ConfigSongDataItem { id = 102, songName = "Other", urlAudioFile = _song.urlAudioFile, versionAudioFile = 1 };
        PlaySongPreviewManager.Instance.PlayPreview(other);
        _world.Until(() => Preview.IsPlaying);
        MessageBus.Annouce(new Message(MessageBusType.ForceStopPreview, true));
        _world.Step(2);
        Assert.Equal((false, true, 0.5f), (Preview.IsPlaying, Music.IsPlaying, Music.Volume));
        Assert.True(PlaySongPreviewManager.Instance.IsSongPlaying(_song.id, _song.qvnID));
    }

    /// <summary>
    /// A file address of a built-in sound spares the test a network. The usual clip is noted before
    /// OnStart, because the arrival of the new one shows only as a change of bgEffect.
    /// </summary>
    [Fact]
    public void A_live_event_brings_its_own_music()
    {
        var usual = AudioEffectManager.Instance.bgEffect;
        Prefs.SetString("Party_LoadingBGMUrl", "file://" + BuiltIn.FileOf("sounds/playGame", typeof(AudioClip)));
        AudioEffectManager.Instance.OnStart();
        _world.Until(() => AudioEffectManager.Instance.bgEffect != usual);
        Assert.Equal((AudioEffectManager.Instance.bgEffect, true), (Music.Clip, Music.IsPlaying));
    }

    /// <summary>
    /// The scene changes without a step after the request, so the preview has to be dropped while
    /// it is still on its way.
    /// </summary>
    [Fact]
    public void A_preview_that_comes_after_the_player_has_left_does_not_play()
    {
        _world.Expect("model is NULL");
        PlaySongPreviewManager.Instance.PlayPreview(_song);
        SceneManager.Instance.OpenScene(Scenes.GamePlay);
        _world.Run(3);
        Assert.False(Preview.IsPlaying);
    }

    [Fact]
    public void A_list_plays_on_past_songs_that_cannot_be_had_until_the_player_leaves()
    {
        var missing = new ConfigSongDataItem { id = 102, songName = "None", urlAudioFile = "", versionAudioFile = 1 };
        AutoSongPlayer.Instance.updateSongListAndPlay([missing, _song]);
        _world.Until(() => Preview.IsPlaying);
        Assert.True(PlaySongPreviewManager.Instance.IsSongPlaying(_song.id, ""));
        var length = Preview.Clip!.Length;
        _world.Step();
        SceneManager.Instance.OpenScene(Scenes.GamePlay);
        // Cleared after the scene change, so that messages sent by that call do not count. The run
        // lasts 3 s longer than the clip and so passes the moment when the next song would be due.
        _heard.Clear();
        _world.Run(length + 3);
        Assert.Empty(_heard);
    }

    /// <summary>
    /// The list covers at most five songs from its start and wraps at the count. From 5 of 8 it
    /// visits 5, 6, 7, 0, 1 and returns to 5; with 4 songs it goes round all of them.
    /// </summary>
    [Theory]
    [InlineData(5, 8, "5 6 7 0 1 5")]
    [InlineData(0, 4, "0 1 2 3 0 1")]
    [InlineData(2, 9, "2 3 4 5 6 2")]
    public void A_list_plays_the_next_songs_from_its_start(int start, int count, string expected)
    {
        var index = start;
        // Select is lazy and its lambda moves index on, so the sequence may be read only once, as
        // string.Join does; a second pass would begin where the first ended.
        var visited = Enumerable.Range(0, 6).Select(_ =>
        {
            var now = index;
            index = AutoSongPlayer.NextIndex(index, start, 5, count);
            return now;
        });
        Assert.Equal(expected, string.Join(' ', visited));
    }
}
