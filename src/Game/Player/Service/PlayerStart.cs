namespace Starlume;

/// <summary>The start-up step that loads the player's data.</summary>
public static class PlayerStart
{
    public static void LoadProfile()
    {
        var player = PlayerDataService.Instance;
        player.Init();
        if (player.IsInForceTutorial()) player.SetTutorialState(false);
        PlaylistManager.Instance.Load(player.GetPlayerData().playlists ??= []);
    }
}
