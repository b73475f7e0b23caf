// Stands in for services that other parts of the game are about to bring. A type of the same name in the namespace
// Starlume takes its place by itself; this file goes when the last one has come.
global using Starlume.Interim;

namespace Starlume.Interim;
