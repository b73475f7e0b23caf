namespace Starlume;

/// <summary>Lets testers see what the import does where reading files needs a permission.</summary>
internal sealed class LocalSongGMRows : IGMRows
{
    public IEnumerable<GMRow> Rows =>
    [
        new GMChoice(GMGroup.Player, "Permission to read music", Enum.GetNames<FileBrowser.Permission>(),
            () => (int)DeviceStorage.Permission, index => DeviceStorage.Permission = (FileBrowser.Permission)index),
    ];
}
