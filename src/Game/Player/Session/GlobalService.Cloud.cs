namespace Starlume;

/// <summary>Where the cloud backend will be asked. Without one, the game keeps to the device.</summary>
public partial class GlobalService
{
    /// <summary>Asks for the server's time; the answer is whether it came.</summary>
    public void SyncTimeServerProcess(Action<bool>? callback) => callback?.Invoke(false);

    /// <summary>Allows uploads; with <paramref name="force"/> the next one is due at once.</summary>
    public void ReadyForSync(bool force)
    {
    }

    /// <summary>Uploads the profile when it changed.</summary>
    public void SyncLocalData()
    {
    }

    /// <summary>Tells the song's leaderboard of a new best score.</summary>
    public void UpdateBestScore(int songid, string qvnid, int score)
    {
    }
}
