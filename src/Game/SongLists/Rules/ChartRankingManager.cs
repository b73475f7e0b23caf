using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>The songs that were played most on this server in the last seven days. Without an answer there is no ranking.</summary>
public sealed class ChartRankingManager : SingletonMono<ChartRankingManager>
{
    private const double TimeLimit = 15;

    /// <summary>The ranking's entries in order, once it is loaded.</summary>
    public List<ChartDataParseItem>? data { get; private set; }

    public override void OnCreate() => Node.Keep();

    /// <summary>Asks for the ranking. <see cref="MessageBusType.ChartNotifySale"/> tells that it has come.</summary>
    public void Fetch() => StartRoutine(Ask(WebCall.Get(Deployment.SongChart + "week")));

    /// <summary>Counts a finished game; the answer is the new ranking. Only songs of the catalogue take part.</summary>
    public void ReportPlay(ConfigSongDataItem song)
    {
        if (ConfigManager.Instance.configSongData?.GetSongDataItemById(song.id) == null) return;
        StartRoutine(Ask(WebCall.PostForm(Deployment.SongChart + "play", [new("song", song.IdToString)])));
    }

    /// <summary>The entry of "listSaleInChart" at the song's place; 0 for a song that is ranked lower or not at all.</summary>
    public float SongInTopChart(int songId) =>
        ConfigManager.Instance.configsFrb.listSaleInChart.ElementAtOrDefault(data?.FindIndex(entry => entry.id == songId) ?? -1);

    private IEnumerator Ask(WebCall call)
    {
        using (call)
        {
            call.TimeLimit = TimeLimit;
            yield return call.Start(Lifetime);
            if (call.Error != null || !JsonMapper.Plain.TryRead<Answer>(call.Text, out var answer, out _)) yield break;
            data = [.. answer.songs.OfType<ChartDataParseItem>().DistinctBy(entry => entry.id)];
            MessageBus.Annouce(new Message(MessageBusType.ChartNotifySale));
        }
    }

    private sealed class Answer
    {
        public List<ChartDataParseItem?> songs = [];
    }
}
