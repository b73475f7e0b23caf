using System.Globalization;
using System.Text.Json;
using Starlume.Engine;

namespace Starlume;

/// <summary>The values of an action's "type".</summary>
public enum ActionType { Navigate, PlaySong, OpenStore, OpenUrl, OpenVipSub, RewardNextSong, PlaySongAndUnlock }

/// <summary>
/// Turns JSON such as {"type":"Navigate","param":{"path":"HOME"}} into an action. The text comes from outside: whatever is wrong
/// with it ends in one line of the log, never in an exception.
/// </summary>
public static class ActionSystem
{
    private const int MaxQuotedLength = 300;

    public static int actionCount { get; private set; }

    public static void ExecuteAction(string? json, Action? onSuccess = null, Action? onFail = null)
    {
        EngineLog.Info("[AS] execute json:\n" + Quote(json));
        if (GenerateAction(json, "") is { } action) action.Run(onSuccess, onFail);
        else Helpers.Callback(onFail);
    }

    /// <summary>Returns the action without running it, or null.</summary>
    public static IAction? GenerateAction(string? json, string? placement)
    {
        var action = json == null ? null : Read(json);
        if (action != null && !string.IsNullOrEmpty(placement))
        {
            placement = SpecifyPlacement(placement, action);
            action.SetPlacement(placement);
        }

        var outcome = action == null ? " fail" : " success action ID" + action.GetID();
        ActionSystemLogs.Log($"Generate Data From: {placement}\n   Data:{Quote(json)}\n   generate {outcome}");
        return action;
    }

    public static IAction? GetAction(ActionType type)
    {
        IAction? action = type switch
        {
            ActionType.Navigate => new ANavigate(),
            ActionType.PlaySong => new APlaySong(),
            ActionType.OpenStore => new AOpenStore(),
            ActionType.OpenUrl => new AOpenURL(),
            ActionType.OpenVipSub => new AOpenVipSub(),
            ActionType.PlaySongAndUnlock => new APlaySongAndUnlock(),
            _ => null,
        };
        if (action == null) EngineLog.Error("[AS] Cant get action for type: " + type);
        return action;
    }

    /// <summary>A song that is played without being unlocked counts as a trial.</summary>
    public static string SpecifyPlacement(string basePlacement, IAction action) =>
        action.GetType() == typeof(APlaySong) ? "trial." + basePlacement : basePlacement;

    internal static string NextId() => (actionCount++).ToString(CultureInfo.InvariantCulture);

    /// <summary>Outside text as it may be logged: short, on one line and without secrets.</summary>
    internal static string Quote(string? text)
    {
        var line = string.Concat((text ?? "").Take(MaxQuotedLength).Select(letter => char.IsControl(letter) ? ' ' : letter));
        return EventText.WithoutSecrets(line);
    }

    private static IAction? Read(string json)
    {
        var failure = "[AS] cant parse action json e:\n";
        try
        {
            var name = JsonMapper.Plain.Read<Header>(json).type;
            // Enum.TryParse would combine a list of names into another type's number.
            if (name == null || name.Contains(',') || !Enum.TryParse(name, ignoreCase: true, out ActionType type))
            {
                EngineLog.Error("[AS] json not valid:\n" + Quote(json));
                return null;
            }

            failure = "[AS] cant init action data e:\n";
            var action = GetAction(type);
            action?.InitData(json);
            return action;
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException or ArgumentException)
        {
            // The last two come from text that is not valid UTF-16.
            EngineLog.Error(failure + Quote(exception.Message));
            return null;
        }
    }

    private sealed class Header
    {
        public string? type = null;
    }
}
