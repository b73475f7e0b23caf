namespace Starlume.Engine;

/// <summary>A sound file cannot be played: unknown format, truncated or damaged.</summary>
public sealed class AudioFormatException(string message, Exception? inner = null) : Exception(message, inner);
