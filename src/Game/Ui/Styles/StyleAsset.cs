using Starlume.Engine;

namespace Starlume;

/// <summary>Base of the tables in "Resources/so": a template of the class's name, built once and kept inactive.</summary>
public abstract class StyleAsset<T> : Component where T : StyleAsset<T>
{
    private static readonly PerWorld<T> Loaded = new();
    private static readonly PerWorld<bool> WasTried = new();

    /// <summary>Null if the game ships no such table, which is reported once.</summary>
    public static T? Api
    {
        get
        {
            if (WasTried.Value) return Loaded.Value;
            WasTried.Value = true;
            Loaded.Value = Template.TryFind("so/" + typeof(T).Name)?.BuildInactive().Get<T>();
            if (!Loaded.Value.Alive()) LogV2.LogWarning("Resources not found: " + typeof(T).Name);
            return Loaded.Value;
        }
    }
}
