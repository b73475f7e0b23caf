using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The screen of a battle room before its game. It is opened with a <see cref="ROOM_TYPE"/>; without one it looks for a quick match.
/// </summary>
public sealed class LobbySceneController : SSController
{
    public LobbySceneHandler handler = null!;

    private ROOM_TYPE _type;

    public override void OnSet(object? data)
    {
        _type = data as ROOM_TYPE? ?? ROOM_TYPE.RANK;
        handler.SetupUI(_type);
    }

    [Bindable]
    public override void OnKeyBack()
    {
        if (IsManagerFree) OnBackKeyAndroid();
    }

    public void OnBackKeyAndroid()
    {
        if (_type == ROOM_TYPE.NORMAL) handler.GoBackToRoomList();
        else handler.GoBackToMainMenu();
    }
}
