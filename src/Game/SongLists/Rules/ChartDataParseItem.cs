namespace Starlume;

/// <summary>One entry of the weekly song ranking.</summary>
public class ChartDataParseItem
{
    public int id;
    public int plays;
}
