using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>One question to the recommendation service: songs for a player who played these, by content ids.</summary>
public sealed class ArbeloHelper(string api)
{
    private List<string> recentQVNIDs = [];
    private Action<List<string>>? onComplete;

    public ArbeloHelper SetListQVNIDs(List<string> ids)
    {
        recentQVNIDs = ids;
        return this;
    }

    /// <summary>Called with the recommended songs; not called without a usable answer.</summary>
    public ArbeloHelper Set_OnComplete(Action<List<string>> action)
    {
        onComplete = action;
        return this;
    }

    /// <summary>Asks in a routine of <paramref name="host"/>.</summary>
    public void Request(Component host) => host.StartRoutine(Ask());

    private IEnumerator Ask()
    {
        var url = api + string.Join(',', recentQVNIDs.Select(Uri.EscapeDataString));
        LogV2.Log("Arbelo Url: " + url);
        using var call = WebCall.Get(url);
        call.TimeLimit = CloudBackend.TimeLimit;
        yield return call.Start();
        if (call.Error is not null || !JsonMapper.Plain.TryRead<Answer>(call.Text, out var answer, out _) || !answer.success)
            yield break;
        LogV2.Log("Arbelo response: " + string.Join(',', answer.data.song_ids));
        onComplete?.Invoke(answer.data.song_ids);
    }

    private sealed class Answer
    {
        public bool success = false;
        public Songs data = new();
    }

    private sealed class Songs
    {
        public List<string> song_ids = [];
    }
}
