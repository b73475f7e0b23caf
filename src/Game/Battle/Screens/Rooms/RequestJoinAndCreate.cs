namespace Starlume;

/// <summary>What <see cref="JoinAndCreateController"/> asks for, and who gets the answer.</summary>
public sealed class RequestJoinAndCreate
{
    /// <param name="joinRoom">Receives the room's number, or 0 where only the password is asked for, and the password.</param>
    public RequestJoinAndCreate(JoinAndCreateController.TYPE type, Action<int, string> joinRoom)
    {
        this.type = type;
        eventJoinRoom = joinRoom;
    }

    /// <param name="createRoom">Receives the room's name and password.</param>
    public RequestJoinAndCreate(Action<string, string> createRoom)
    {
        type = JoinAndCreateController.TYPE.CREATE;
        eventCreatRoom = createRoom;
    }

    public JoinAndCreateController.TYPE type { get; }
    public Action<int, string>? eventJoinRoom { get; }
    public Action<string, string>? eventCreatRoom { get; }
}
