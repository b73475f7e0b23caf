namespace Starlume;

/// <summary>A table whose rows have a natural key: a second write with the same key replaces the first row and keeps its id.</summary>
/// <param name="columns">Without the id, in the order of <see cref="Values"/>.</param>
public abstract class SQLiteTable<TTable, TEntity>(string table, (string Name, string Type)[] columns, params string[] keys) : SQLiteService
    where TTable : SQLiteTable<TTable, TEntity>, new()
{
    public const string COLUMN_ID = "id";

    /// <summary>Queues the write.</summary>
    public static void InsertOrUpdateIfExist(TEntity entity) => SQLiteDBActionCoroutine.Instance?.Enqueue(new WriteAction(entity));

    public void CheckCreateTable()
    {
        var definitions = string.Join(", ", columns.Select(column => $"{column.Name} {column.Type}"));
        EnsureTable(table, $"CREATE TABLE IF NOT EXISTS {table} ( {COLUMN_ID} INTEGER PRIMARY KEY, {definitions} )");
    }

    /// <summary>Writes at once.</summary>
    public void InsertOrReplace(TEntity entity)
    {
        CheckCreateTable();
        var names = Array.ConvertAll(columns, column => column.Name);
        var sameKey = string.Join(" AND ", keys.Select(key => $"{key} = ?{Array.IndexOf(names, key) + 1}"));
        var slots = string.Join(", ", names.Select((_, i) => $"?{i + 1}"));
        ExecuteNonQuery(
            $"INSERT OR REPLACE INTO {table} ( {COLUMN_ID}, {string.Join(", ", names)} ) " +
            $"VALUES ( (SELECT {COLUMN_ID} FROM {table} WHERE {sameKey}), {slots} )",
            Values(entity));
    }

    protected abstract object?[] Values(TEntity entity);

    private sealed class WriteAction(TEntity entity) : DBAction
    {
        public void DoAction() => new TTable().InsertOrReplace(entity);
    }
}
