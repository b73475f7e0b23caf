namespace Starlume.Engine;

/// <summary>
/// Voices that share a pitch factor. A song at speed s in a group with pitch 1/s plays faster at its original pitch.
/// </summary>
public sealed class MixerGroup
{
    private volatile float _pitch = 1;

    public float Pitch { get => _pitch; set => _pitch = Level.Checked(value, 0.1f, 10); }
}
