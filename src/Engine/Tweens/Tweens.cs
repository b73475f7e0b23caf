/*
 * Offers a Run that does nothing; Tween.RunAll advances the tweens.
 */
namespace Starlume.Engine;

internal static class Tweens
{
    public static void Run() { }
}
