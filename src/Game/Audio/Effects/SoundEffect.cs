namespace Starlume;

/// <summary>A shipped sound, how loud it is, and whether it may sound over another effect.</summary>
internal sealed record SoundEffect(string Clip, float Volume = 1, bool IsSecond = false);
