global using gc;
global using Zelltone;
global using APITournamentResponse;
global using BattleMode;
