namespace Starlume.Desktop;

internal static class Sketch
{
    public static void Show() { }
}
