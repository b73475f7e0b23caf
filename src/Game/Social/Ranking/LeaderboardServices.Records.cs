namespace Starlume;

/// <summary>The messages of the leaderboard service; the fields are named as on the wire.</summary>
public sealed partial class LeaderboardServices
{
    public sealed class LeaderboardRequest
    {
        public string bundleId = BundleId;
        public string firebaseId = "";
        public List<LeaderboardRequestItem> data = [];
    }

    public sealed class LeaderboardRequestItem
    {
        public List<string> keys = [];

        /// <summary>A <see cref="Metrics"/>; declared as an object so that the fields of its subclass are written.</summary>
        public object metrics = new Metrics();
    }

    public class Metrics
    {
        public int level;
        public float primaryScore;
    }

    public sealed class StarMetrics : Metrics
    {
        public int star;
    }

    public sealed class CrownMetrics : Metrics
    {
        public int crown;
    }

    public sealed class ScoreMetrics : Metrics
    {
        public float score;
    }

    public sealed class UniqueSongMetrics : Metrics
    {
        public int uniqueSongPlayed;
    }

    public sealed class LeaderboardResponse
    {
        public List<LeaderboardItem> body = [];
    }

    public sealed class LeaderboardItem
    {
        public string firebaseId = "";
        public string name = "";
        public string avatar = "";
        public string region = "";
        public CustomInfo customInfo = new();
        public int rank;

        /// <summary>The place as a fraction of the board.</summary>
        public float rankPercentage;

        public override string ToString() =>
            $"LeaderboardItem: {{ FirebaseId: {firebaseId}, Name: {name}, Avatar: {avatar}, Region: {region}, CustomInfo: {customInfo}, Rank: {rank} }}";
    }

    public sealed class CustomInfo
    {
        public int level;
        public int star;
        public int crown;
        public int score;
        public int uniqueSongPlayed;
    }
}
