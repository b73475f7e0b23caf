using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>The pages of the testers' panel.</summary>
public enum GMGroup { Player, Play, Services, Actions, Screens, Tests, Log }

/// <summary>Adds rows to the testers' panel. Classes are found by reflection and asked each time the panel opens.</summary>
public interface IGMRows
{
    IEnumerable<GMRow> Rows { get; }
}

/// <summary>One row of the testers' panel. Labels are English only.</summary>
public abstract record GMRow(GMGroup Group, string Label)
{
    public static List<GMRow> All() =>
    [
        .. typeof(GMRow).Assembly.GetTypes()
            .Where(type => type.IsClass && type.IsAssignableTo(typeof(IGMRows)))
            .OrderBy(type => type.Name, StringComparer.Ordinal)
            .SelectMany(type => ((IGMRows)Activator.CreateInstance(type, nonPublic: true)!).Rows),
    ];
}

public sealed record GMSwitch(GMGroup Group, string Label, Func<bool> Get, Action<bool> Set) : GMRow(Group, Label)
{
    /// <summary>A preference that is 1 while the switch is on.</summary>
    public static GMSwitch Pref(GMGroup group, string label, string key) =>
        new(group, label, () => Prefs.GetInt(key) == 1, isOn => Prefs.SetInt(key, isOn ? 1 : 0));
}

/// <summary>A button that steps through its options.</summary>
public sealed record GMChoice(GMGroup Group, string Label, string[] Options, Func<int> Get, Action<int> Set) : GMRow(Group, Label)
{
    /// <summary>A preference that overrides a rule: -1 leaves it alone, 0 forces off, 1 forces on.</summary>
    public static GMChoice Override(GMGroup group, string label, string key) =>
        new(group, label, ["Default", "Off", "On"], () => Prefs.GetInt(key, -1) + 1, index => Prefs.SetInt(key, index - 1));
}

/// <summary>A text that is applied when the field is left.</summary>
public sealed record GMField(GMGroup Group, string Label, Func<string> Get, Action<string> Set) : GMRow(Group, Label)
{
    public static GMField Pref(GMGroup group, string label, string key) =>
        new(group, label, () => Prefs.GetString(key), text => Prefs.SetString(key, text.Trim()));

    /// <summary>Ignores a text that is not a number.</summary>
    public static GMField Number(GMGroup group, string label, Func<double> get, Action<double> set) =>
        new(group, label, () => get().ToString("0.###", CultureInfo.InvariantCulture), text =>
        {
            if (double.TryParse(text, CultureInfo.InvariantCulture, out var number) && double.IsFinite(number)) set(number);
        });
}

/// <summary>Closes the panel and runs the call.</summary>
public record GMCall(GMGroup Group, string Label, Action Run) : GMRow(Group, Label);

/// <summary>Shows a text of any length.</summary>
public sealed record GMText(GMGroup Group, string Label, Func<string> Get) : GMRow(Group, Label);

/// <summary>A row of the "open screen" list for an id that needs data, or is not a popup. It replaces the id's automatic row.</summary>
public sealed record GMScreen(Scenes Id, Action Run) : GMCall(GMGroup.Screens, Id.ToString(), Run)
{
    public static GMScreen Popup(Scenes id, Func<object?>? data = null) =>
        new(id, () => SceneManager.Instance.OpenPopup(id, data?.Invoke()));
}
