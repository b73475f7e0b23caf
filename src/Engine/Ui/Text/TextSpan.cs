namespace Starlume.Engine;

/// <summary>A run of text with its own formatting.</summary>
internal readonly record struct TextSpan(string Text, bool IsBold = false, bool IsStruck = false, Color? Color = null, float? Size = null);
