/*
 * Names the sources and uses by which LogActionModel picks counter and event; From_Rewarded,
 * having no case there, counts as other and sends no event.
 */
namespace Starlume;

/// <summary>Where diamonds came from.</summary>
public enum RubyReceiveType
{
    From_IAP = 0,
    From_LevelUp = 1,
    From_Rewarded = 2,
    From_Quest = 3,
    From_Online = 4,
    From_Login_Facebook = 5,
    From_First_Time = 6,
    From_Daily_Reward = 7,
    From_Video_Rewarded = 8,
    From_Challenge = 9,
    From_Other = 10,
}

/// <summary>What diamonds were spent on.</summary>
public enum RubySpendType
{
    To_Purchase_Song = 0,
    To_Add_Life = 1,
    To_Continue_Game = 2,
    To_Other = 3,
}
