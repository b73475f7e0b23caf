using Starlume.Engine;

namespace Starlume.Game.Tests.Audio;

/// <summary>A drive for the file browser, inside the test's data folder, and mp3 files to put on it.</summary>
internal sealed class MusicFolder
{
    public const int Mebibyte = 1 << 20;

    public MusicFolder() => Mount();

    public string Root { get; } = Directory.CreateDirectory(Path.Combine(Files.DataFolder, "drive")).FullName;

    /// <summary>Piano music, 15 seconds a repeat.</summary>
    public static byte[] Music(int repeats) =>
        Repeat(File.ReadAllBytes(Path.Combine(Files.ContentFolder, "Resources", "Firstsnow.mp3")), repeats);

    /// <summary>Empty frames of 8 kbit/s mono: hours of them fit into a few megabytes.</summary>
    public static byte[] Silence(int seconds) => Repeat([0xFF, 0xE3, 0x14, 0xC0, .. new byte[44]], seconds * 1000 / 48);

    /// <summary>A restart of the game forgets the drive.</summary>
    public void Mount() => DeviceStorage.GetExternalDrives = () => [Root];

    /// <summary>Writes a file behind a tag of a mebibyte, as with a large cover, so that the browser offers it.</summary>
    public string Add(string name, byte[] audio) => Write(name, [.. "ID3"u8, 3, 0, 0, 0, 64, 0, 0, .. new byte[Mebibyte], .. audio]);

    public string AddEmpty(string name, long size = Mebibyte)
    {
        var path = Write(name, []);
        using var file = File.Open(path, FileMode.Open);
        file.SetLength(size);
        return path;
    }

    /// <summary>Opens the import popup and the drive in it.</summary>
    public static void Browse(GameDriver game)
    {
        ViewFramework.OpenPopup(LocalSongPack.Popup);
        game.Settle();
        Choose(game, Localization.Get("Internal Storage"));
    }

    /// <summary>Taps the row of an entry and waits for the listing that it may begin.</summary>
    public static void Choose(GameDriver game, string name)
    {
        game.Until(() => Row() != null, what: name);
        var isFolder = Row()!.Data!.fileType == FileBrowser.FileData.Type.FOLDER;
        var isListed = false;
        FileBrowser.OnRefreshDone += () => isListed = true;
        game.Tap(Row()!.Node);
        game.Until(() => isListed || !isFolder);

        FileItem? Row() => GameDriver.Find<SimpleLoopListView>().items.OfType<FileItem>()
            .FirstOrDefault(row => row.Node.Active && row.Data?.name == name);
    }

    private static byte[] Repeat(byte[] bytes, int times) => [.. Enumerable.Repeat(bytes, times).SelectMany(part => part)];

    private string Write(string name, byte[] bytes)
    {
        var path = Path.Combine(Root, name);
        Files.Write(path, bytes);
        return path;
    }
}
