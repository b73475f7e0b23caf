/*
 * Looks up the running live event at the game's start and then every few seconds, and passes it to
 * PartyListener. Start applies the event without messages; Watch applies it again only when the id
 * or the start of the run has changed, and then tells the screens. Both share _running, the run
 * applied last.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>Testers and tests can override the calendar of live events.</summary>
public enum PartySchedule { Calendar, Off, Always }

/// <summary>Watches the configuration's live events and hands the first one that runs to <see cref="PartyListener"/>.</summary>
public sealed class PartyManager : MonoSingleton<PartyManager>
{
    private const double CheckSeconds = 2;

    private (string? Id, DateTime Start) _running;

    public static PartySchedule Schedule { get; set; }

    /// <summary>The step of the game's start.</summary>
    public static void Start()
    {
        var (party, start) = FindRunning();
        // Remembered so that the first check in Watch does not announce the same run again.
        Instance._running = (party?.id, start);
        party?.albumPromo?.ShowDay((TimeManager.Instance.GameTime - start).Days);
        PartyListener.Apply(party, start);
    }

    public override void OnStart() => StartRoutine(Watch());

    private static (PartyConfig? Party, DateTime Start) FindRunning()
    {
        if (Schedule == PartySchedule.Off || ABTestManager.Instance.IsInKidMode) return default;
        var now = TimeManager.Instance.GameTime;
        // The first match in configuration order wins. Always uses today's midnight as the start,
        // so each new date counts as a new run.
        foreach (var party in ConfigManager.Instance.configsFrb.liveEvents)
            if ((Schedule == PartySchedule.Always ? now.Date : party.StartOfRunAt(now)) is { } start) return (party, start);
        return default;
    }

    private IEnumerator Watch()
    {
        var wait = new ReusableWait();
        while (true)
        {
            yield return wait.RealSeconds(CheckSeconds);
            // There is no catalogue while the mode changes.
            if (GlobalService.Instance.isGamePlay || ConfigManager.Instance.configSongData == null) continue;
            var (party, start) = FindRunning();
            // Done before the comparison, because the day advances within one run: two days and
            // ten hours after the start gives day 2.
            party?.albumPromo?.ShowDay((TimeManager.Instance.GameTime - start).Days);
            if (_running == (party?.id, start)) continue;
            _running = (party?.id, start);
            PartyListener.Apply(party, start);
            GlobalService.Instance.RefreshSOTD();
            MessageBus.Annouce(new Message(MessageBusType.OnPartyStatusChange, party != null));
            MessageBus.Annouce(new Message(MessageBusType.RefreshSongList));
        }
    }
}
