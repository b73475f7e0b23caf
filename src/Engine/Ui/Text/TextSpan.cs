namespace Starlume.Engine;

/// <summary>A part of a text with marks of its own.</summary>
internal readonly record struct TextSpan(string Text, bool IsBold = false, bool IsStruck = false, Color? Color = null, float? Size = null);
