using System.Text;
using Starlume.Engine;

namespace Starlume;

/// <summary>The start-up steps of the playlists.</summary>
public static class PlaylistStart
{
    /// <summary>Reads the local copy of the editors' table, and adds its playlists for the players who are offered them.</summary>
    public static void LoadEditorial(string file)
    {
        var table = Read(file);
        if (!table.records.Exists(static row => row.songIds != null))
        {
            // The copy is damaged.
            FileUtilities.SaveFileFromResources(file);
            table = Read(file);
        }

        PlaylistManager.Instance.ConfigPersistentPlaylists = table;
        if (ABTestManager.Instance.ABPlaylistForYou2) PlaylistManager.Instance.InitPersistentPlaylists();
    }

    public static void Connect()
    {
        var manager = PlaylistManager.Instance;
        var bus = MessageBus.Instance;
        FirebaseStorageService.Instance.Initialize();
        bus.Subscribe(MessageBusType.ProductPurchased, manager.OnProductPurchased);
        bus.Subscribe(MessageBusType.ActiveVipPassByDay, manager.OnProductPurchased);
        // Hearts write to the profile, and kid mode has favourites of its own.
        bus.Subscribe(MessageBusType.FavoriteChanged, _ => PlayerDataService.Instance.RebuildFavorites());
        bus.Subscribe(MessageBusType.SwitchGameMode, _ => PlayerDataService.Instance.RebuildFavorites());
        // A song that is given up leads home without a result screen, which would have ended the run.
        bus.Subscribe(MessageBusType.OnChangeScene, message =>
        {
            if (message.data is Scenes.MergeSceneUI_3) manager.SetIsPlayingPlaylistMode(false, "");
        });
        Localization.Changed += manager.TranslateFavorites;
    }

    private static ConfigPersistentPlaylist Read(string file)
    {
        var table = new ConfigPersistentPlaylist();
        if (FileUtilities.LoadFile(file) is { } bytes) table.ManualParse(Encoding.UTF8.GetString(bytes));
        return table;
    }
}
