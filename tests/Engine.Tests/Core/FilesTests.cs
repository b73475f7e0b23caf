/*
 * Checks that files in the data folder stay inside it, survive failed writes and damage, and
 * belong to one program at a time. Each test gets a Headless world of its own, and the tests work
 * on real files under Files.DataFolder. Restart ends the world and begins another, which has to
 * read the preferences back from disk; with kill it does so without an orderly end.
 */
namespace Starlume.Engine.Tests;

public sealed class FilesTests : IDisposable
{
    private readonly Headless _world = new();

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData("song.mp3", true)]
    [InlineData("a/b.txt", true)]
    [InlineData("../b.txt", false)]
    [InlineData("a/../../b.txt", false)]
    [InlineData("/etc/passwd", false)]
    [InlineData("", false)]
    [InlineData(".", false)]
    [InlineData("a\0b", false)]
    public void Names_never_lead_out_of_their_folder(string name, bool allowed) =>
        Assert.Equal(allowed, Files.Inside(Files.DataFolder, name) != null);

    [Fact]
    public void A_write_that_fails_half_way_leaves_the_old_file()
    {
        var path = Path.Combine(Files.DataFolder, "file");
        Files.Write(path, "old");
        // The stream overload is broken off after two bytes. The exception has to reach the
        // caller, and neither the half-written text nor a temporary file may remain.
        Assert.Throws<IOException>(() => Files.Write(path, stream =>
        {
            stream.Write("ne"u8);
            throw new IOException();
        }));
        Assert.Equal("old", File.ReadAllText(path));
        Assert.Equal([path], Directory.GetFiles(Files.DataFolder));
    }

    [Fact]
    public void Preferences_survive_a_restart()
    {
        Prefs.SetInt(" int", 3);
        Prefs.SetFloat("float", 0.1f);
        Prefs.SetFloat("whole", 2);
        Prefs.SetString("text", "3");
        // Set values are not on disk at once: in LifeCycleTests a kill three steps after a set
        // loses the value. The run gives them time to be written.
        _world.Run(3);
        _world.Restart(kill: true);
        // "text" holds the string "3", which GetInt does not convert, so the fallback 7 comes
        // back.
        Assert.Equal((3, 0.1f, 2f, "3", 7),
            (Prefs.GetInt(" int"), Prefs.GetFloat("float"), Prefs.GetFloat("whole"), Prefs.GetString("text"), Prefs.GetInt("text", 7)));
    }

    [Theory]
    [InlineData("[]", 0)]
    [InlineData("{\"kept\":", 0)]
    [InlineData("""{"a":true,"b":null,"c":[1],"d":{},"kept":4}""", 4)]
    [InlineData("""{"x":1e999,"y":"\uD800","\uD800":1,"kept":4}""", 4)]
    public void Odd_preferences_keep_what_is_usable_and_can_be_saved_again(string content, int kept)
    {
        _world.Expect("preferences are unreadable");
        var path = Path.Combine(Files.DataFolder, "preferences.json");
        // Written before Prefs is used, so that the values set below are added to this content.
        File.WriteAllText(path, content);
        Prefs.SetInt("new", 1);
        // JSON has no NaN, so this value must not keep "new" from being saved.
        Prefs.SetFloat("nan", float.NaN);
        _world.Restart();
        // The first two contents cannot be used at all, so the file is set aside as ".unreadable".
        // The others lose single entries, such as a number too large or half a surrogate pair, and
        // "kept" stays.
        Assert.Equal((kept, 1, kept == 0), (Prefs.GetInt("kept"), Prefs.GetInt("new"), File.Exists(path + ".unreadable")));
    }

    [Fact]
    public void A_damaged_preferences_file_costs_only_the_last_change()
    {
        _world.Expect("preferences are unreadable");
        Prefs.SetInt("kept", 4);
        Prefs.Save();
        // The second save matters: when the newest file is emptied, the state of the save before
        // it comes back, with "kept" but without "last".
        Prefs.SetInt("last", 1);
        Prefs.Save();
        File.WriteAllText(Path.Combine(Files.DataFolder, "preferences.json"), "");
        _world.Restart(kill: true);
        Assert.Equal((4, 0, false), (Prefs.GetInt("kept"), Prefs.GetInt("last"), Prefs.WereLost));
    }

    [Fact]
    public void A_claimed_folder_is_left_alone_by_a_second_program_until_the_first_ends()
    {
        var folder = Files.DataFolder;
        var beingWritten = Path.Combine(folder, $"save.{Guid.NewGuid():N}.new");
        using (var first = DataFolderClaim.TryTake(folder))
        {
            Assert.Null(first!.WriteError);
            // Looks like a write in progress. The refused second claim must leave it alone, while
            // the claim taken after the first has ended clears it away as a leftover.
            File.WriteAllText(beingWritten, "");
            Assert.Null(DataFolderClaim.TryTake(folder));
            Assert.True(File.Exists(beingWritten));
        }

        using var next = DataFolderClaim.TryTake(folder);
        Assert.Equal((true, false), (next != null, File.Exists(beingWritten)));
    }
}
