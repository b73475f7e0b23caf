namespace Starlume;

/// <summary>How far the audio of a preview has come. One record is used for all announcements.</summary>
public sealed class PreviewTypeCallBack
{
    public int id = -1;
    public float progress;
}
