// Earns coins and saves them without end, until a test kills it. It tells the balance that it found, and then each saved one.
// Its argument is the data folder.
using Starlume;
using Starlume.Engine;

EngineLog.Written += (_, _, _) => { };
Files.DataFolder = args[0];
var player = PlayerDataService.Instance;
Console.WriteLine(player.GetCoin());
for (; ; )
{
    player.AddCoin(1);
    player.ForceSave(true);
    Console.WriteLine(player.GetCoin());
}
