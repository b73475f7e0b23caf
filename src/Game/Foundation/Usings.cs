global using gc;
global using Mutiplayer;
global using Zelltone;
global using APITournamentResponse;
global using BattleMode;
