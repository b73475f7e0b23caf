namespace Starlume;

/// <summary>A step of the word hunt on one day, and what it gives.</summary>
public class ConfigWordHuntRewardModel
{
    [Column(0)] public int day;
    [Column(1, WhenEmpty = "")] public string description = "";
    [Column(2, WhenEmpty = "")] public string mission_type = "";
    [Column(3, WhenEmpty = 0)] public int mission_target;

    /// <summary>Name of a <see cref="QuestRewardType"/> member.</summary>
    [Column(4, WhenEmpty = "")] public string reward_type = "";
    [Column(5, WhenEmpty = 0)] public int reward_value;

    private QuestReward? reward;

    /// <exception cref="ArgumentException">The row names no kind of reward.</exception>
    public QuestReward Reward => reward ??= new() { type = Enum.Parse<QuestRewardType>(reward_type), quantity = reward_value };
}

/// <summary>The rewards of the word hunt.</summary>
public class ConfigWordHuntReward : GConfigDataTable<ConfigWordHuntRewardModel>
{
    public ConfigWordHuntReward()
        : base("ConfigWorldHuntReward")
    {
    }

    public List<ConfigWordHuntRewardModel> GetRewardsByDay(int day) => records.FindAll(row => row.day == day);
}
