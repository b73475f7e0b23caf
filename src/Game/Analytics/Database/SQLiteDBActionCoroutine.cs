using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>A queued write to the local database.</summary>
public interface DBAction
{
    void DoAction();
}

/// <summary>Spreads database writes over frames: the first runs at once, each further one at the end of a frame of its own.</summary>
public sealed class SQLiteDBActionCoroutine : MonoSingleton<SQLiteDBActionCoroutine>
{
    private bool _isRunning;

    public static Queue<DBAction> Inserts { get; } = new();

    public void Enqueue(DBAction action)
    {
        Inserts.Enqueue(action);
        if (!_isRunning) StartRoutine(ExecuteAction());
    }

    public DBAction Dequeue() => Inserts.Dequeue();

    private IEnumerator ExecuteAction()
    {
        _isRunning = true;
        while (Inserts.Count > 0)
        {
            try
            {
                Dequeue().DoAction();
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception, this);
            }

            yield return Wait.EndOfFrame;
        }

        _isRunning = false;
    }
}
