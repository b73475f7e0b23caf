using Starlume.Engine;

namespace Starlume;

/// <summary>Switches the log's filter on when the game starts.</summary>
public sealed class LogV2Helper : Component
{
    /// <summary>Passes the printed lines on to the log viewer.</summary>
    public bool NGTLog;

    public override void OnStart()
    {
        LogV2.Init(null, showAllDefault: false);
        if (NGTLog && LogV2.IsDebug) LogV2.OnLogCallback += OnLogCallback;
    }

    public override void OnDestroy() => LogV2.OnLogCallback -= OnLogCallback;

    private static void OnLogCallback(LogType type, string tag, object? message) => Util.Logger.Log(message?.ToString() ?? "", tag, type);
}
