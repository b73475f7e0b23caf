namespace Starlume.Engine;

/// <summary>A sound file cannot be played: not a format we know, cut off too early, or damaged.</summary>
public sealed class AudioFormatException(string message, Exception? inner = null) : Exception(message, inner);
