namespace Starlume;

/// <summary>
/// The merged remote configuration: one public field for each key, with the default that holds when neither the remote
/// side nor the shipped configuration names the key. `ConfigManager.configsFrb` holds the published record; it is
/// replaced as a whole, never changed in place.
/// </summary>
public sealed partial class GameConfigFirebase;
