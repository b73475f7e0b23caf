/*
 * Tests how data is enciphered, saved and read back, from the cipher itself through FileUtilities
 * up to GenericSaveLoad. The nested Save class is the object that travels, and its defaults tell a
 * new object from a loaded one. Failures come back as null, an empty text or the unchanged input,
 * depending on the method. Log lines that a failure provokes are announced with Expect before the
 * call.
 */
using System.Text;
using Starlume.Engine;

namespace Starlume.Game.Tests;

public sealed class SaveFormatTests : IDisposable
{
    private readonly Headless _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// The defaults differ from the values the tests save, so a field that was not read shows up at
    /// once.
    /// </summary>
    public sealed class Save
    {
        public int number = 1;
        public string? text;
        public List<int> list = [1, 2];
    }

    // Made with openssl: aes-128-cbc, key and vector the same 16 bytes.
    [Theory]
    [InlineData("qox_blrv", """{"a":1,"tên":"ố"}""", "CwTTL3n8D+l/VUq2/3lvLQ1dcfpPONvlEq9pQJr30mo=")]
    [InlineData("thereisnoquickwaytocrossriver", "settings", "pcQrTaL34xdWlLvOpzl5eA==")]
    public void Files_are_enciphered_as_others_read_and_write_them(string key, string plain, string enciphered)
    {
        // Key and vector are fixed, so the same text gives the same cipher text each time and can
        // be compared exactly. The keys have 8 and 29 letters, so Encryption must bring each to 16
        // bytes itself.
        Assert.Equal(enciphered, Encryption.Encrypt(plain, key));
        Assert.Equal(plain, Encryption.Decrypt(enciphered, key));
    }

    /// <summary>
    /// Each case fails at another step: the first is not Base64, "AAAA" decodes to 3 bytes and not
    /// a full block of 16, and the third is cipher text made with the second key of the test above.
    /// </summary>
    [Theory]
    [InlineData("""{"plain":true}""")]
    [InlineData("AAAA")]
    [InlineData("pcQrTaL34xdWlLvOpzl5eA==")]
    [InlineData("")]
    public void What_does_not_decipher_passes_unchanged(string text) => Assert.Equal(text, FileUtilities.DecodeData(text));

    [Fact]
    public void An_object_comes_back_as_it_was_saved()
    {
        GenericSaveLoad.SaveObjectToFile(new Save { number = 7, list = [5] }, "sub/save");
        var read = GenericSaveLoad.LoadObjectFromFile<Save>("sub/save")!;
        Assert.Equal((7, null), (read.number, read.text));
        // The saved list replaces the default [1, 2]; it is not added to it.
        Assert.Equal([5], read.list);
        Assert.Equal("""{"number":7,"text":null,"list":[5]}""", GenericSaveLoad.GetStringFromFile("sub/save"));
        // The raw file must not show the field name, while GetStringFromFile above returns
        // readable JSON: the text is enciphered on disk only.
        Assert.DoesNotContain("number", File.ReadAllText(FileUtilities.GetWritablePath("sub/save")));
    }

    [Fact]
    public void A_text_comes_back_as_an_object_of_its_own()
    {
        _world.Expect("invalid JSON literal");
        _world.Expect("fail when try parse data");
        _world.Expect("for file no JSON");
        GenericSaveLoad.SaveObjectToFile("tên", "name");
        // A missing text file gives an empty string, not null.
        Assert.Equal(("tên", ""), (GenericSaveLoad.LoadTextFromFile("name"), GenericSaveLoad.LoadTextFromFile("none")));
        Assert.Equal(5, GenericSaveLoad.LoadObjectFromString<Save>("""{"number":5}""")!.number);
        Assert.Null(GenericSaveLoad.LoadObjectFromString<Save>("no JSON"));
    }

    [Fact]
    public void A_missing_file_gives_a_new_object_and_a_broken_one_none()
    {
        _world.Expect("JSON payload");
        _world.Expect("fail when try parse data");
        _world.Expect("Failed to de-serialize");
        // GenericSaveLoad answers a missing file with a new object, hence the default 1, but a
        // file cut off in the middle with null. FileUtilities, in the last check, gives null for a
        // missing file too.
        Assert.Equal(1, GenericSaveLoad.LoadObjectFromFile<Save>("none")!.number);
        FileUtilities.SaveFile("{\"number\":"u8.ToArray(), "broken");
        Assert.Null(GenericSaveLoad.LoadObjectFromFile<Save>("broken"));
        Assert.Null(FileUtilities.DeserializeObjectFromFile<Save>("none", "key"));
    }

    [Fact]
    public void A_password_is_needed_to_read_what_was_written_with_one()
    {
        _world.Expect("invalid start of a value");
        _world.Expect("Failed to de-serialize");
        FileUtilities.SerializeObjectToFile(new Save { number = 3 }, "file", "password");
        Assert.Equal(3, FileUtilities.DeserializeObjectFromFile<Save>("file", "password")!.number);
        // A wrong password and no password both end in null and not in an exception.
        Assert.Null(FileUtilities.DeserializeObjectFromFile<Save>("file", "wrong"));
        Assert.Null(FileUtilities.DeserializeObjectFromFile<Save>("file"));
    }

    [Fact]
    public void A_write_that_fails_answers_nothing_and_keeps_the_old_file()
    {
        _world.Expect("folder/file/below");
        FileUtilities.SaveFile(Encoding.UTF8.GetBytes("old"), "folder/file");
        // "folder/file" is a file, so it cannot also be the folder that this path needs. The final
        // check shows that the failed attempt left its content alone.
        Assert.Null(FileUtilities.SaveFile([1], "folder/file/below"));
        Assert.Null(FileUtilities.SaveFile([1], ""));
        Assert.Equal("old", Encoding.UTF8.GetString(FileUtilities.LoadFile("folder/file")!));
    }
}
