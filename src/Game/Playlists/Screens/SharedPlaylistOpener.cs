using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>Part of the home screen: opens the playlist of a received link as soon as nothing else lies over the screen.</summary>
public sealed class SharedPlaylistOpener : Component
{
    private static bool IsHomeFree => GameStart.IsOver && !Overlays.Any && SSSceneManager.Instance is { M_IsBusy: false }
        && SceneManager.Instance.CurrentScene == Scenes.MergeSceneUI_3;

    public override void OnFrame()
    {
        if (SharedPlaylistLink.PendingId == null || !IsHomeFree || SharedPlaylistLink.Take() is not { } id) return;
        var store = PlaylistManager.Instance;
        if (store.GetPlaylistByOriginalId(id) is { } known) PlaylistViewController.Create(known.Id, "", null);
        else store.StartRoutine(Fetch(id));
    }

    /// <summary>Runs on the store, since the player may start a song before the answer comes.</summary>
    private static IEnumerator Fetch(string id)
    {
        Playlist? received = null;
        yield return PlaylistManager.Instance.C_DownloadPlaylist(id, playlist => received = playlist);
        while (!IsHomeFree) yield return null;
        if (received != null) SavePlaylistViewController.Create(received, null);
        else PlaylistPage.ShowFetchError();
    }
}
