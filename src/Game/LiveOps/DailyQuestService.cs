namespace Starlume;

/// <summary>The quests of a day. There are none yet.</summary>
public sealed class DailyQuestService : Singleton<DailyQuestService>
{
    /// <summary>A game begins: what is reported in it counts anew.</summary>
    public void ResetSession()
    {
    }
}
