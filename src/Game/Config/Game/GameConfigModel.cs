namespace Starlume;

/// <summary>
/// The game configuration record: the fixed tunables of gameplay, economy and tables. `ConfigManager.configs` holds the one in use.
/// </summary>
public sealed partial class GameConfigModel;
