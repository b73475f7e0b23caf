namespace Starlume;

/// <summary>Stub of the filter for names: it knows no words.</summary>
public static class BadWordFilterService
{
    public static bool IsContainsBadWords(string text) => false;
}
