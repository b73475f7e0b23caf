/*
 * Gathers the option records of three tests, each a named member in the JSON, into one list that
 * GetABData searches by id. The values set in the record classes hold for whatever the JSON leaves
 * out.
 */
using System.Text.Json.Serialization;

namespace Starlume;

/// <summary>Option data of older tests, carried in the configuration.</summary>
public sealed class ABConfigData : IJsonOnDeserialized
{
    public List<ABModelData> ab_data = [];
    public AB_VocalSongConfig? vocalSong;
    public AB_UpdateReviveScreen? reviveScreen;
    public AB_Rating? ratingFlow;

    /// <summary>
    /// The serializer calls this once the members are filled. Records that are present go behind
    /// the entries that ab_data got from the JSON; absent ones are skipped, so the list gains no
    /// nulls here.
    /// </summary>
    void IJsonOnDeserialized.OnDeserialized()
    {
        foreach (var data in new ABModelData?[] { vocalSong, reviveScreen, ratingFlow })
            if (data != null) ab_data.Add(data);
    }

    /// <summary>
    /// The first match wins, so an entry of ab_data itself comes before a named record with the
    /// same id. Null when none matches.
    /// </summary>
    public ABModelData? GetABData(string id) => ab_data.Find(data => data?.id == id);
}

public class ABModelData
{
    public string? id;
}

public sealed class AB_VocalSongConfig : ABModelData
{
    public int op1_max_loop = 3;
    public int op2_max_loop = 3;
    public float op2_speed_add = 0.5f;
    public int op3_max_loop = 5;
    public float op3_loop_master_1st = 1.75f;
    public float op3_loop_master_2nd = 2f;
    public float op4_loop_speed = 1.25f;
    public float op4_end_position = 0.25f;
    public float op4_move_time = 10f;
    public float op5_loop_speed = 2f;
    public float op5_end_position = 0.25f;
    public float op5_move_time = 10f;
}

public sealed class AB_UpdateReviveScreen : ABModelData
{
    public int op0_default = -1;
    public int op1_anim_progress_bar;
}

public sealed class AB_Rating : ABModelData
{
    public int minStar = 4;
}
