/*
 * Checks the player's own songs, from finding and importing a file to the notes made from its
 * sound. The first three tests tap through the real game, with MusicFolder as the player's disk;
 * the next one works on the LocalSong store without a game, and the last two give AudioInfo tunes
 * made here, whose beats are known. The store is static and backed by files, so a restart or
 * LocalSong.Init shows what was really saved.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;
using Zelltone.Playlist.UI;

namespace Starlume.Game.Tests.Audio;

public sealed class LocalSongTests
{
    [Fact]
    public void An_imported_song_is_played_to_its_end_and_keeps_its_stars_and_its_heart()
    {
        using var game = new GameDriver(framesPerSecond: 30);
        var drive = new MusicFolder();
        // Full of characters that a URL treats in a special way: "#" would cut the path off, and
        // "%41" would turn into "A" if the path were decoded once too often.
        const string name = "Étude #1 100%41 夜";
        var path = drive.Add($"Music/{name}.MP3", MusicFolder.Music(3));
        // Kept to show at the end that importing and playing leave the player's file as it was.
        var (bytes, written) = (File.ReadAllBytes(path), File.GetLastWriteTimeUtc(path));
        var events = EventLog.Listen();
        game.Tap("AddSong");
        game.Tap("Scan");
        MusicFolder.Choose(game, name + ".MP3");
        game.Press("Tab");
        game.Press("Return");
        game.Until(() => !ViewFramework.HasPopup);
        // After the import the focus must be on the new song, so that a player with a keyboard can
        // go on from there.
        game.Until(() => UiFocus.Current?.Name == "PlayOwn", what: "The focus on the new song");
        Assert.Equal(["upload_click", "popupimport_show", "popupimport_yes", "import_success"],
            events.Names.Where(logged => logged.StartsWith("UploadLocalContent_")).Select(
                logged => logged["UploadLocalContent_".Length..]));

        game.Tap("OwnFavorite");
        game.Tap("LocalSongPackItem");
        game.Until(() => GameDriver.Find<LocalSongPackItem>().preview.bars[0].Node.ActiveInHierarchy, what: "The preview");
        // It is that of the player's own file, not of a copy, which may have become old.
        Assert.False(File.Exists(LocalSong.LocalSongPackData!.songDataItems[0].ConfigSongDataItem.GetLocalAudioFilePath()));
        var session = GlobalService.Instance;
        // What a charted song leaves behind.
        (session.moodMapListNew, session.checkOverlappedNotes, session.music_tut) = ([(20, 4)], true, 2);
        game.Tap("PlayOwn");
        game.Until(game.TapStartTile, 60);
        // Starting an own song must clear the values set above, or the moods and the tutorial of
        // another song would act on it.
        Assert.Equal((false, false, 0), (session.IsMoodChangeAvailable, session.checkOverlappedNotes, session.music_tut));
        var core = GamePlayCore.Instance;
        var notes = core.noteDatas.Count;
        // The scripted player is expected to hit all the notes, which is what earns the three
        // stars checked after the restart.
        new ScriptedPlayer(game.Host, core).PlayUntil(() => !core.isPlaying);
        Assert.Equal(notes, Counter.tile_hit);

        game.Restart();
        var song = Assert.Single(LocalSong.LocalSongPackData!.songDataItems);
        Assert.Equal((100000, 1, name, "file://" + path), (song.id, song.index, song.songName, song.urlAudioFile));
        Assert.Equal(3, LocalSong.GetSongData(song.id)!.star);
        Assert.True(LocalSong.IsFavorite(song.id));
        Assert.Equal(bytes, File.ReadAllBytes(path));
        Assert.Equal(written, File.GetLastWriteTimeUtc(path));

        // The player has made the file anew: its music and its notes must come, not those of the old one.
        var cache = FileUtilities.GetWritablePath(AudioNoteGenerator.CacheNameOf(path));
        var chart = JsonMapper.General.Read<AudioNoteGenerator.SaveNoteData>(File.ReadAllText(cache));
        // The new music is 4/3 as long as the old. With the duration in the cache stretched to
        // match, the length no longer gives the old notes away, and the date of the file has to.
        chart.duration *= 4 / 3f;
        File.WriteAllText(cache, JsonMapper.General.Write(chart));
        drive.Add($"Music/{name}.MP3", MusicFolder.Music(4));
        // A minute ahead, so that the file is newer than its cache however fast the test runs.
        File.SetLastWriteTimeUtc(path, DateTime.UtcNow.AddMinutes(1));
        session = GlobalService.Instance;
        // Cleared, so that the range check below shows that the new start has set it.
        session.speedChangeBG = 0;
        game.Tap("LocalSongPack");
        var (decoder, decoded) = (AudioClip.Decoder, new List<string>());
        // Wraps the decoder to note the title of each clip. Decoding may run on several threads,
        // hence the lock around the list.
        AudioClip.Decoder = (file, title) =>
        {
            lock (decoded) decoded.Add(title);
            return decoder(file, title);
        };
        game.Tap("PlayOwn");
        game.Until(game.TapStartTile, 60);
        AudioClip.Decoder = decoder;
        // One decoding must serve both the notes and the playback, under either title.
        Assert.Single(decoded, title => title == name || title.EndsWith("_own"));
        Assert.InRange(GamePlayCore.Instance.GetAudioLength(), 59, 62);
        // The longer music must bring at least ten notes more, but not more than double.
        Assert.InRange(GamePlayCore.Instance.noteDatas.Count, notes + 10, 2 * notes);
        // MaxSpeed is the smaller number of the two and so the lower bound.
        Assert.InRange(session.speedChangeBG, session.MaxSpeed, session.MinSpeed);
        // Its date lies in the future, but the notes stay from now on.
        Assert.InRange(File.GetLastWriteTimeUtc(cache), File.GetLastWriteTimeUtc(path), DateTime.MaxValue);

        game.Restart();
        File.Delete(path);
        game.Tap("LocalSongPack");
        game.Tap("PlayOwn");
        Assert.StartsWith("The file was moved or deleted.", GameDriver.Find<MessagePopup>().content.Text);
        game.Press("Escape");
        // This way past the song's own button leads to the loading scene, which has to give the
        // reason itself.
        GameDriver.ChooseSong(song.ConfigSongDataItem);
        game.Until(() => SceneTree.Find<GamePlaySceneController>()?.textLoading.Text.EndsWith("moved or deleted.") == true);
    }

    [Fact]
    public void The_second_import_costs_a_video_which_bad_files_do_not_use_up()
    {
        using var game = new GameDriver(framesPerSecond: 30);
        var drive = new MusicFolder();
        // With one song in the list, the next import is the second, which costs a video.
        LocalSong.AddLocalSong("file://" + drive.AddEmpty("known.mp3"));
        (string Name, byte[] Audio, string Reason)[] files =
        [
            ("damaged", [1, 2, 3], "damaged"), ("gone", [], "moved or deleted"), ("hours", MusicFolder.Silence(7200), "20 minutes"),
            ("short", MusicFolder.Music(1), "30 seconds"), ("silent", MusicFolder.Silence(40), "is silent"),
        ];
        // The file "gone" is created here and deleted only after the folder has been listed, so
        // that it can still be chosen.
        foreach (var file in files) drive.Add(file.Name + ".mp3", file.Audio);
        game.Settle();
        Assert.False(GameDriver.CanReach("AddSong"));
        game.Tap("AddSongForVideo");
        game.Until(() => ViewFramework.CurrentPopup == LocalSongPack.Popup, 60);
        MusicFolder.Choose(game, "Home folder");
        File.Delete(Path.Combine(drive.Root, "gone.mp3"));
        // Each file fails for its own reason, and the next one can be tried at once, without
        // another video.
        foreach (var file in files)
        {
            MusicFolder.Choose(game, file.Name + ".mp3");
            game.Tap("import");
            game.Until(() => GameDriver.CanReach("ok"));
            Assert.Matches($"“{file.Name}”.\n.*{file.Reason}", GameDriver.Find<MessagePopup>().content.Text);
            game.Tap("ok");
        }

        MusicFolder.Choose(game, "known.mp3");
        // A file that is already in the list is turned down as soon as it is chosen, before any
        // import.
        Assert.Equal(Localization.Get("791"), GameDriver.Find<MessagePopup>().content.Text);
        game.Press("Escape");

        // A player who has left the popup hears of the failure too.
        var popup = GameDriver.Find<FileBrowsePopup>();
        // The popup is closed while the import is still running, so the failure must reach the
        // player as a toast.
        popup.GenerateLocalSongData(LocalAudio.UrlOf(Path.Combine(drive.Root, "damaged.mp3")));
        popup.Close();
        game.Until(() => ToastMessage.Instance.text.Text.Contains("damaged"));
        game.Settle();
        // The import paid for with the video is still unused: the plain button can be reached, and
        // the list holds just the known song.
        Assert.True(GameDriver.CanReach("AddSong"));
        Assert.Single(LocalSong.LocalSongPackData!.songDataItems);
    }

    [Fact]
    public void Browsing_and_searching_offer_only_what_can_be_imported()
    {
        using var game = new GameDriver(framesPerSecond: 30);
        var drive = new MusicFolder();
        foreach (var name in new[] { "a.mp3", "b.m4a", "Music/deep/m.mp3", ".hidden/h.mp3", "com.example.x/p.mp3", "links/l.mp3" })
            drive.AddEmpty(name);
        // The sizes lie at the limits: 1,048,575 is one byte short of 1 MB and is left out,
        // 11,534,335 is one byte below 11 MB and is offered, and 11,534,336, exactly 11 MB, is
        // left out again.
        drive.AddEmpty("small.mp3", 1_048_575);
        drive.AddEmpty("large.mp3", 11_534_335);
        drive.AddEmpty("huge.mp3", 11_534_336);
        if (!OperatingSystem.IsWindows())
        {
            // One link leads back to the root and the other to itself. A listing or search that
            // followed them blindly would not end.
            Directory.CreateSymbolicLink(Path.Combine(drive.Root, "links/up"), drive.Root);
            File.CreateSymbolicLink(Path.Combine(drive.Root, "links/self.mp3"), "self.mp3");
        }

        MusicFolder.Browse(game);
        // Folders come before files. The hidden folder, the one named like an app, the .m4a file
        // and the files of a wrong size are missing.
        Assert.Equal("links Music a.mp3 large.mp3", Listed());
        Assert.Contains("1 to 11 MB", GameDriver.TextOf("Note"));
        MusicFolder.Choose(game, "links");
        Assert.Equal("l.mp3", Listed());
        if (!OperatingSystem.IsWindows()) Assert.Contains("circle", GameDriver.TextOf("Note"));
        // A tap is ignored until the listing has ended, which is a frame after its last row.
        var isListed = false;
        FileBrowser.OnRefreshDone += () => isListed = true;
        game.Tap("Up");
        game.Until(() => isListed);
        // The same four entries as in the first listing of the root.
        Assert.Equal(4, FileBrowser.ListFileData.Count);
        var music = Path.Combine(drive.Root, "Music");
        // An administrator can read every folder that exists.
        if (OperatingSystem.IsWindows() || Environment.IsPrivilegedProcess) Directory.Delete(music, recursive: true);
        else File.SetUnixFileMode(music, UnixFileMode.None);
        MusicFolder.Choose(game, "Music");
        Assert.Contains("cannot be read", GameDriver.TextOf("Note"));
        // The rights have to be given back, or the file could not be added for the search below.
        if (!OperatingSystem.IsWindows() && Directory.Exists(music))
            File.SetUnixFileMode(music, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        drive.AddEmpty("Music/deep/m.mp3");

        // A search that is cut short must not block the next one.
        FileBrowser.StartSearch(null);
        // Leaving for the root breaks off the search that has just begun.
        FileBrowser.GoToRoot();
        Assert.Equal("Home folder", Listed());
        game.Tap("Scan");
        game.Until(() => !FileBrowser.Api.IsSearching);
        // The search goes into subfolders but keeps to the same rules as the listing, and finds
        // each file once in spite of the link back to the root.
        Assert.Equal("m.mp3 l.mp3 a.mp3 large.mp3", Listed());

        static string Listed() => string.Join(' ', FileBrowser.ListFileData.Select(entry => entry.name));
    }

    [Fact]
    public void The_store_numbers_its_songs_merges_records_and_survives_a_damaged_file()
    {
        using var host = new Headless();
        LocalSong.Init();
        var first = LocalSong.AddLocalSong("file:///a/x.mp3")!;
        var second = LocalSong.AddLocalSong("file:///b/x.mp3")!;
        // The address identifies a song: the same one gives back the same object, while the same
        // file name in another folder makes a new song.
        Assert.Same(first, LocalSong.AddLocalSong("file:///a/x.mp3"));
        // Ids go up from 100000, whereas the index counts from the newest song, so the first song
        // has moved to 2.
        Assert.Equal((100000, 2, 100001, 1), (first.id, first.index, second.id, second.index));
        Assert.NotEqual(AudioNoteGenerator.CacheNameOf(first.urlAudioFile), AudioNoteGenerator.CacheNameOf(second.urlAudioFile));
        Assert.DoesNotMatch("typeData|index|isExpanded", LocalSong.Load(LocalSong.FILE_PATH));
        // Each row is a version of the ID3 tag, its frames and the title expected. The first must
        // skip the artist and read 9 bytes: one for the encoding, two for the byte order and six
        // for three letters. Version 2 has names of three letters and sizes of three bytes. Where
        // the title cannot be used, the file's name "tagged" takes its place.
        foreach (var (version, frame, title) in new (byte, byte[], string)[]
        {
            (3, [.. "TPE1"u8, 0, 0, 0, 4, 0, 0, 0, .. "Ann"u8, .. "TIT2"u8, 0, 0, 0, 9, 0, 0, 1, 0xFF, 0xFE, 0xC9, 0, 0x74, 0, 0xE9, 0],
                "Été"),
            (4, [.. "TIT2"u8, 0, 0, 0, 8, 0, 0, 3, .. "Снег"u8[..6], 0], "Сне"), (2, [.. "TT2"u8, 0, 0, 5, 0, .. "Snow"u8], "Snow"),
            // Cyrillic letters that are said to be Latin, and a title that would reach beyond its tag.
            (3, [.. "TIT2"u8, 0, 0, 0, 5, 0, 0, 0, 0xD1, 0xED, 0xE5, 0xE3], "tagged"),
            (4, [.. "TIT2"u8, 0, 1, 0, 0, 0, 0, 0, .. "Snow"u8, .. new byte[400]], "tagged"),
        })
        {
            // The size in the header has seven bits a byte, so 0, 0, 1, 0 means 128. Version and
            // title go into the folder's name, because a path used twice would return the song
            // added before.
            var tagged =
                FileUtilities.SaveFile([.. "ID3"u8, version, 0, 0, 0, 0, 1, 0, .. frame, .. new byte[9]], $"{version}{title}/tagged.mp3")!;
            Assert.Equal(title, LocalSong.AddLocalSong(LocalAudio.UrlOf(tagged))!.songName);
        }

        // The numbers are crown, stars and score. The result is true when the record got better:
        // the second call is worse in both stars and score, while the third wins by its crown.
        Assert.True(LocalSong.UpdateSongData(first.id, 0, 3, 500, false));
        Assert.False(LocalSong.UpdateSongData(first.id, 0, 2, 400, false));
        Assert.True(LocalSong.UpdateSongData(first.id, 1, 2, 100, false));
        FileUtilities.SaveFile([.. "{broken"u8], LocalSong.FILE_PATH);
        LocalSong.Init();
        var record = LocalSong.GetSongData(first.id)!;
        // The higher crown brings its own two stars, even though there had been three, but the
        // best score of 500 stays.
        Assert.Equal((2, 1, 500), (record.star, record.crown, record.score));
        // The damaged list is set aside under another name and starts empty, while the records
        // outlive it.
        Assert.Empty(LocalSong.LocalSongPackData!.songDataItems);
        Assert.True(FileUtilities.IsFileExist(LocalSong.FILE_PATH + ".damaged"));
        var added = LocalSong.AddLocalSong("file:///music/other.mp3")!;
        // A song added now must not get the id of a lost one, or it would inherit that song's
        // stars and heart.
        Assert.Null(LocalSong.GetSongData(added.id));
        Assert.False(LocalSong.IsFavorite(added.id));
    }

    /// <summary>
    /// A tune of one note a beat behind a pad, which says nothing about the beat. In the middle it rests for ten beats, and its last
    /// note dies away slowly.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.1)]
    public void Notes_follow_the_beat_when_the_tempo_moves(double moves)
    {
        const int rate = 22050;
        var samples = new float[rate * 75];
        // The pad swells for four seconds and fades out in its eighth, so it has no sharp start
        // that could pass for a beat.
        for (var i = 0; i < 8 * rate; i++)
            samples[i] = 0.1f * MathF.Sin(i * 0.12f) * Math.Min(1, i / (4f * rate)) * Math.Min(1, 8 - (float)i / rate);
        var beats = new List<double>();
        // With moves at 0 the beats are 0.5 s apart, or 120 a minute. With 0.1 the gap shrinks to
        // as little as 0.45 s, or 133 a minute, and widens again.
        for (var time = 6.23; time < 70; time += 0.5 * (1 - moves * Math.Pow(Math.Sin(time / 20), 2))) beats.Add(time);
        // Takes out beats 60 to 69, at a steady tempo those from 36.23 s to 40.73 s.
        beats.RemoveRange(60, 10);
        foreach (var (beat, index) in beats.Select((beat, index) => (beat, index)))
        {
            // Steps of five semitones within an octave, so that neighbouring notes differ in
            // pitch.
            var pitch = 523 * MathF.Pow(2, index * 5 % 12 / 12f);
            // The last beat comes before 70 s, so its five seconds still fit into the 75 s of
            // samples.
            var length = beat == beats[^1] ? 5 * rate : rate / 2;
            for (var i = 0; i < length; i++)
                samples[(int)(beat * rate) + i] += 0.5f * MathF.Exp(-3f * i / length) * MathF.Sin(MathF.Tau * pitch * i / rate);
        }

        var info = new AudioInfo("tune.mp3", new AudioClip("tune", samples, 1, rate));
        Assert.InRange(info.BPM, 119, 127);
        var notes = info.GeneratePeaks(info.Data, 1, findFirstBeat: true);
        // Each beat played must have a note within 30 ms; the next check allows three notes more
        // at the most.
        Assert.Equal(beats, beats.Where(beat => notes.Exists(note => Math.Abs(note.begin.timeAppear - beat) < 0.03)));
        Assert.InRange(notes.Count, beats.Count, beats.Count + 3);
        // The upper limit is four beats of about half a second, even for the note before the rest
        // and the last one, which sounds for five seconds. Notes within the pad's opening are left
        // out.
        Assert.All(notes.Where(note => note.begin.timeAppear > 6), note => Assert.InRange(note.GetDuration(), 0.2, 4 * 0.51));
        // Tempos are halved or doubled into the range from 80 to 200, both ends included: 201
        // becomes 100, rounded down, and 79 becomes 158.
        Assert.Equal([100, 200, 200, 80, 158, 120], new[] { 201, 400, 200, 80, 79, 60 }.Select(AudioInfo.FoldTempo));
    }

    /// <summary>
    /// The tune begins very softly, and rests twice for 24 beats: first over a soft bass that sounds every six beats, between two half
    /// beats, then over a held tone.
    /// </summary>
    [Fact]
    public void Where_the_tune_rests_whatever_begins_becomes_a_note()
    {
        const int rate = 22050;
        var samples = new float[rate * 75];
        double[] basses = [43.3, 49.3, 55.3, 61.3];
        // The tune plays on beats 1 to 39, 64 to 90 and 114 to 139, as "and" binds more tightly
        // than "or" in the pattern. Its first eleven beats are the soft ones.
        for (var beat = 1; beat < 140; beat++)
            if (beat is < 40 or >= 64 and <= 90 or >= 114) Add(beat, 1, 523 * Math.Pow(2, beat * 5 % 12 / 12.0), beat < 12 ? 0.03 : 0.5, 3);
        foreach (var beat in basses) Add(beat, 4, 110, 0.1, 3);
        // Starts together with the last beat before the rest and does not decay, so nothing begins
        // until beat 114.
        Add(90, 24, 330, 0.1, 0);
        var info = new AudioInfo("tune.mp3", new AudioClip("tune", samples, 1, rate));
        var notes = info.GeneratePeaks(info.Data, 1, findFirstBeat: true);
        Assert.All(notes, note => Assert.InRange(note.GetDuration(), 0, 4 * 0.51));
        // Two beats a second, so doubling the seconds gives beats.
        var starts = notes.ConvertAll(note => note.begin.timeAppear * 2);
        Assert.InRange(starts[0], 0.9, 5);
        // Each start is moved to the nearest beat plus 0.3, so 43.45 counts as 43.3. There must be
        // one note for each bass and none besides.
        Assert.Equal(basses, starts.Where(start => start is > 39.5 and < 63.5).Select(start => Math.Round(start - 0.3) + 0.3));
        Assert.DoesNotContain(starts, start => start is > 90.5 and < 113.5);

        // Takes beat and length in beats of half a second and adds to what is already there, so
        // that tones can overlap.
        void Add(double beat, int beats, double pitch, double level, double decay)
        {
            for (var i = 0; i < beats * rate / 2; i++)
            {
                // Fades over 200 samples at both ends, because a tone cut off sharply would click
                // and could be taken for a start.
                var fade = Math.Min(1, Math.Min(i, beats * rate / 2 - i) / 200.0) * Math.Exp(-decay * i / (beats * rate / 2));
                samples[(int)(beat * rate / 2) + i] += (float)(level * fade * Math.Sin(Math.Tau * pitch * i / rate));
            }
        }
    }
}
