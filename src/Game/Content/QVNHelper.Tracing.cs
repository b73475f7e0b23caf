using Music.QVN;
using Starlume.Engine;

namespace Starlume;

/// <summary>Decides which of the game's own trace spans are opened.</summary>
public partial class QVNHelper
{
    public const string SERVICE_NAME = "glimmerkeys3";
    private const string ObservabilityKey = "Observability";

    private QvnObservability _observability = new();

    /// <summary>A root span, or null when the settings do not name the event or its sampling leaves it out.</summary>
    public Activity? CreateActivity(string name) =>
        _observability.enable && _observability.events?.Find(known => known.name == name) is { } found && Rand.Range(0, 100) < found.percent
            ? new Activity(name).PresamplingWithValue(1).SetServiceName(SERVICE_NAME)
            : null;

    public Activity? CreateChildActivity(string name, Activity? parent) =>
        _observability.enable ? parent?.CreateChildWithServiceName(name, SERVICE_NAME) : null;

    /// <summary>Replaces and stores the settings. Null is ignored.</summary>
    public void UpdateObservability(QvnObservability? settings)
    {
        if (settings == null) return;
        _observability = settings;
        Prefs.SetString(ObservabilityKey, JsonMapper.Plain.Write(settings));
    }

    private void LoadObservability()
    {
        var json = Prefs.GetString(ObservabilityKey);
        _observability = json.Length > 0 && JsonMapper.Plain.TryRead(json, out QvnObservability? stored, out _) ? stored : new()
        {
            enable = true,
            events = [new() { name = "fn_loading_screen", percent = 100 }, new() { name = "loading_screen", percent = 100 }],
        };
    }
}
