namespace Starlume;

/// <summary>What the messages about a changed balance carry.</summary>
public class ChangedData(int oldData, int newData)
{
    public int OldData => oldData;

    public int NewData => newData;

    public int AddedData => newData - oldData;
}
