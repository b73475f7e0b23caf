// Earns coins and saves them until a test kills it. It tells the balance that it found, and then each saved one.
// Its argument is the data folder.
using Starlume;
using Starlume.Engine;

EngineLog.Written += (_, _, _) => { };
Files.DataFolder = args[0];
var player = PlayerDataService.Instance;
Console.WriteLine(player.GetCoin());
// Should the test itself be killed, nobody else would end this.
var end = DateTime.UtcNow.AddMinutes(10);
while (DateTime.UtcNow < end)
{
    player.AddCoin(1);
    player.ForceSave(true);
    Console.WriteLine(player.GetCoin());
}
