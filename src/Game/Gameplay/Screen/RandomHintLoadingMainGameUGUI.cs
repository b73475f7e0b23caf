namespace Starlume;

/// <summary>The hint counter of the song's loading screen.</summary>
public sealed class RandomHintLoadingMainGameUGUI : RandomHintLoadingMainGame;
