/*
 * Carries the song of a room between JSON and fields. AppendJsonObject merges what a message holds
 * into the record, and ToJsonObject writes the fields back under the same names, so a new field
 * needs a line in both. RoomServerData merges the song inside a room message into the record it
 * already has, while SocketIOManager fills a new one for a song update.
 */
using System.Text.Json.Nodes;

namespace Mutiplayer;

/// <summary>The song of a battle room, as the host's catalogue describes it.</summary>
public sealed class DataSongInfor : IBaseResponse, IBaseMessage, IBaseRequest
{
    public int songId;
    public string qvnId = ""; // the content service's id
    public string songName = "";
    public string author = "";
    public string midFile = ""; // address of the chart
    public string mp3File = "";
    public string previewFile = "";
    public int forceUseS3;
    public float speedBegin;
    public float speedIncreaseAfterOneLoop;
    public string songTrackClip = "";
    public string songTrackSpeed = "";
    public float beginDistanceBySecond;
    public string actionPhase = "";
    public int isChangePitch; // 0 or 1
    public string musicMidi = "";
    public float noteVal;

    public int result_code { get; set; }
    /// <summary>
    /// Left out by ToJsonObject; the manager's Emit that takes a request and a callback puts it
    /// into the envelope, beside the data.
    /// </summary>
    public int type { get; set; }

    public void AppendJsonObject(JsonObject? json)
    {
        if (json == null) return;
        json.Take("songId", ref songId);
        // A text field also accepts a number, so 42 is stored as "42".
        json.Take("qvnId", ref qvnId);
        json.Take("songName", ref songName);
        json.Take("author", ref author);
        json.Take("midFile", ref midFile);
        json.Take("mp3File", ref mp3File);
        json.Take("previewFile", ref previewFile);
        json.Take("forceUseS3", ref forceUseS3);
        json.Take("speedBegin", ref speedBegin);
        json.Take("speedIncreaseAfterOneLoop", ref speedIncreaseAfterOneLoop);
        json.Take("songTrackClip", ref songTrackClip);
        json.Take("songTrackSpeed", ref songTrackSpeed);
        json.Take("beginDistanceBySecond", ref beginDistanceBySecond);
        json.Take("actionPhase", ref actionPhase);
        json.Take("isChangePitch", ref isChangePitch);
        json.Take("musicMidi", ref musicMidi);
        json.Take("noteVal", ref noteVal);
        // A property cannot be passed by ref, so Take does not fit here.
        result_code = json.Whole("result_code") ?? result_code;
    }

    /// <summary>
    /// Writes zeros and empty texts too, unlike ServerPlayerView, so a reader that merges the
    /// result overwrites each of these fields.
    /// </summary>
    public JsonObject ToJsonObject() => new()
    {
        ["songId"] = songId,
        ["qvnId"] = qvnId,
        ["songName"] = songName,
        ["author"] = author,
        ["midFile"] = midFile,
        ["mp3File"] = mp3File,
        ["previewFile"] = previewFile,
        ["forceUseS3"] = forceUseS3,
        ["speedBegin"] = speedBegin,
        ["speedIncreaseAfterOneLoop"] = speedIncreaseAfterOneLoop,
        ["songTrackClip"] = songTrackClip,
        ["songTrackSpeed"] = songTrackSpeed,
        ["beginDistanceBySecond"] = beginDistanceBySecond,
        ["actionPhase"] = actionPhase,
        ["isChangePitch"] = isChangePitch,
        ["musicMidi"] = musicMidi,
        ["noteVal"] = noteVal,
    };
}
