using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The game's time of day: what the shared server told last, carried on by real time, so that changing the device's clock changes
/// nothing in the game. Without such a server, or while it is silent, there is no better clock than the device's.
/// </summary>
public sealed class TimeManager : SingletonMono<TimeManager>
{
    public const float updateInterval = 60;

    /// <summary>Seconds after which a service that stays silent has failed.</summary>
    private const double Patience = 15;

    private static bool? isCheat_ForceUseSystemTime;
    private readonly GetTimeAPI[] getTimeAPIs = [new WorldTimeAPI(), new WorldTimeServer()];
    private int currentAPIIndex;
    private DateTime gameTime = Clock.Now;
    private double timeSinceGotUserTime;
    private DateTime utcGameTime = Clock.UtcNow;
    private double timeSinceGotUserUtcTime;
    private DateTime? lastDateCheck;
    private bool _hasAnswer;
    private bool _isFailureLogged;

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
                using var call = WebCall.Get(getTimeAPIs[currentAPIIndex].API);
                call.TimeLimit = Patience;
                yield return call.Start();
                if (call.Error == null)
                {
                    HandleLocalTimeResponse(getTimeAPIs[currentAPIIndex], call.Text);
                }
                else
                {
                    HandleFailure(call.Error);
                }
            }

            yield return Wait.Seconds(updateInterval);
        }
    }

    private void HandleLocalTimeResponse(GetTimeAPI service, string response)
    {
        _hasAnswer = true;
        SetTime(service.HandleResponse(response));
    }

    /// <summary>Until a service has answered, the device's clock is the best there is: real time stands still while it sleeps.</summary>
    private void HandleFailure(string error)
    {
        // Being offline is normal, so this is not an error for the console.
        if (!_isFailureLogged) LogV2.LogWarning("TimeManager request error: " + error);
        _isFailureLogged = true;
        if (!_hasAnswer) SetTime(Clock.Now);
        SwitchAPI();
    }

    private void SetTime(DateTime local)
    {
        GameTime = local;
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
