using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The game's time of day: what a public service told last, carried on by real time, so that changing the device's clock
/// changes nothing in the game.
/// </summary>
public sealed class TimeManager : SingletonMono<TimeManager>
{
    public const float updateInterval = 60;
    private static bool? isCheat_ForceUseSystemTime;
    private readonly GetTimeAPI[] getTimeAPIs = [new WorldTimeAPI(), new WorldTimeServer()];
    private int currentAPIIndex;
    private DateTime gameTime = Clock.Now;
    private double timeSinceGotUserTime;
    private DateTime utcGameTime = Clock.UtcNow;
    private double timeSinceGotUserUtcTime;
    private DateTime? lastDateCheck;

    /// <summary>The date of the game's time has moved on.</summary>
    public event Action<TimeManager, DateTime>? OnNewDay;

    /// <summary>For testers: take the device's clock as it is.</summary>
    public static bool IsCheat_ForceUseSystemTime
    {
        get => isCheat_ForceUseSystemTime ??= Prefs.GetInt(GameConsts.PREF_CHEAT_TIME) == 1;
        set
        {
            isCheat_ForceUseSystemTime = value;
            Prefs.SetInt(GameConsts.PREF_CHEAT_TIME, value ? 1 : 0);
            Prefs.Save();
        }
    }

    public DateTime GameTime
    {
        get => gameTime.AddSeconds(Clock.RealTime - timeSinceGotUserTime);
        set => (gameTime, timeSinceGotUserTime) = (value, Clock.RealTime);
    }

    public DateTime UtcGameTime
    {
        get => utcGameTime.AddSeconds(Clock.RealTime - timeSinceGotUserUtcTime);
        set => (utcGameTime, timeSinceGotUserUtcTime) = (value, Clock.RealTime);
    }

    public DateTime GetGameTime() => GameTime;
    public DateTime GetUtcGameTime() => UtcGameTime;

    /// <summary>The last millisecond of the game's day.</summary>
    public DateTime GetEndOfDay() => GameTime.Date.AddDays(1).AddMilliseconds(-1);

    /// <summary>Asks the next service from now on.</summary>
    public void SwitchAPI() => currentAPIIndex = (currentAPIIndex + 1) % getTimeAPIs.Length;

    public override void OnCreate()
    {
        StartRoutine(Poll());
        StartRoutine(CheckDay());
    }

    private IEnumerator Poll()
    {
        while (true)
        {
            if (IsCheat_ForceUseSystemTime)
            {
                GameTime = Clock.Now;
                lastDateCheck ??= GameTime.Date;
            }
            else
            {
                using var call = WebCall.Get(getTimeAPIs[currentAPIIndex].API).Start();
                yield return call;
                if (call.Error == null)
                {
                    HandleLocalTimeResponse(getTimeAPIs[currentAPIIndex], call.Text);
                }
                else
                {
                    EngineLog.Warning("TimeManager request error: " + call.Error);
                    SwitchAPI();
                }
            }

            yield return Wait.Seconds(updateInterval);
        }
    }

    private void HandleLocalTimeResponse(GetTimeAPI service, string response)
    {
        GameTime = service.HandleResponse(response);
        lastDateCheck ??= GameTime.Date;
        UtcGameTime = GameTime - TimeZoneInfo.Local.GetUtcOffset(GameTime);
    }

    private IEnumerator CheckDay()
    {
        while (true)
        {
            yield return Wait.EndOfFrame;
            var now = GameTime;
            if (lastDateCheck is not { } last || now.Date <= last) continue;
            lastDateCheck = now.Date;
            OnNewDay?.Invoke(this, now);
        }
    }
}
