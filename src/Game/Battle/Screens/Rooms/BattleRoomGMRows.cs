using Starlume.Engine;

namespace Starlume;

/// <summary>The testers' ways to what a battle room shows only at times, and to the older chat of icons.</summary>
internal sealed class BattleRoomGMRows : IGMRows
{
    public IEnumerable<GMRow> Rows =>
    [
        new GMCall(GMGroup.Screens, "Chat of icons",
            static () => Template.Find("Battle/Rooms/IconChat").Build(UiCanvas.Create("Icon chat").Node)),
        GMScreen.Popup(Scenes.JoinAndCreateRoomPopUp, static () => new RequestJoinAndCreate(static (_, _) => { })),
        GMScreen.Popup(Scenes.MessageOnlinePopup, static () => Localization.Get("432")),
        GMScreen.Popup(Scenes.ProfileOnlinePopup, static () => BattleUser.Create()),
    ];
}
