namespace Starlume;

/// <summary>An avatar that a child can choose.</summary>
public class ConfigKidModeAvatarModel
{
    [Column(0)] public int id;
    [Column(1, WhenEmpty = "")] public string name = "";
    [Column(2, WhenEmpty = 0)] public int position;
    [Column(3, WhenEmpty = "")] public string square_cover = "";
}

/// <summary>The avatars of kid mode.</summary>
public class ConfigKidModeAvatar : GConfigDataTable<ConfigKidModeAvatarModel>
{
    public ConfigKidModeAvatar()
        : base("ConfigKidModeAvatars")
    {
    }

    public List<ConfigKidModeAvatarModel> GetAvatars() => [.. records.OrderBy(row => row.position)];
}
