using Starlume.Engine;

namespace Starlume;

/// <summary>The access key and the content slots of one of the game's three catalogues. An empty slot has no files.</summary>
internal sealed record ContentMode(string Name, string Audio, string Chart, string Preview, string Cover = "", string Portrait = "")
{
    public static readonly ContentMode Default = new(
        "default", QVNHelper.BGM_SlotID, QVNHelper.LEVELDATA_SlotID, QVNHelper.PREVIEW_BGM_SlotID);

    public static readonly ContentMode Approval = new(
        "approval", QVNHelper.BGM_SlotID_Test, QVNHelper.LEVELDATA_SlotID_Test, QVNHelper.PREVIEW_BGM_SlotID_Test);

    public static readonly ContentMode Alternate = new(
        "alternate", QVNHelper.BGM_SlotID_KWR, QVNHelper.LEVELDATA_SlotID_KWR, QVNHelper.PREVIEW_BGM_SlotID_KWR,
        QVNHelper.SONG_IMG_SlotID_KWR, QVNHelper.ARTIST_IMG_SlotID_KWR);

    /// <summary>From the built-in resource "QVNAccessKeys".</summary>
    public string AccessKey =>
        JsonMapper.General.Read<Dictionary<string, string>>(BuiltIn.Load<string>("QVNAccessKeys") ?? "{}").GetValueOrDefault(Name, "");
}
