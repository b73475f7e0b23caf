/*
 * Builds the SQL for analytics events and writes them. Insert queues an EventDBAction; when that
 * runs, it turns the parameters into JSON and sends them either through a typed record to the
 * event's own table or as plain text to the shared one. EventMultiParamsDBAction does the same for
 * many rows of one organized event. Both write paths drop blacklisted names, make sure that the
 * table exists and then insert, so callers need not create tables themselves.
 */
namespace Starlume;

/// <summary>Stores analytics events: an organized one in the table of its name, any other in "OtherEvents".</summary>
public static class SQLiteTableEvent
{
    public const string TABLE_OTHER_EVENTS = "OtherEvents";
    public const string COLUMN_ID = "id";
    public const string COLUMN_NAME = "name";
    public const string COLUMN_PARAMS_JSON = "paramsJson";
    public const string COLUMN_UTC_DATETIME = "utcDateTime";

    private const string TimeColumn = COLUMN_UTC_DATETIME + " DATETIME DEFAULT CURRENT_TIMESTAMP";

    /// <summary>The time to bind a statement's parameters grows with the square of their number.</summary>
    private const int RowsPerInsert = 100;

    /// <summary>Never stored.</summary>
    public static readonly string[] blacklist =
    [
        "Open_scene", "event_device_system_info", "Guest_user", "Wifi_User", "get_midi_start", "get_midi_success_qvn", "parse_midi_start",
        "parse_midi_success", "get_midi_success_s3", "get_mp3_start", "get_mp3_success_qvn", "content_playback_session_start",
        "content_playback_session_end",
    ];

    /// <summary>Queues the write.</summary>
    public static void Insert(string eventName, Dictionary<string, object>? param) =>
        SQLiteDBActionCoroutine.Instance?.Enqueue(new EventDBAction(eventName, param));

    public static string ParamsDictToJson(Dictionary<string, object>? param) => param == null ? "" : EventText.Json(param);
    /// <summary>
    /// The match is exact, including upper and lower case.
    /// </summary>
    public static bool IsInBlacklist(string eventName) => Array.IndexOf(blacklist, eventName) >= 0;

    /// <summary>
    /// The statement is left open after the id: the caller must append the other columns and the
    /// closing bracket.
    /// </summary>
    public static string InitializeCreateTableString(string table) =>
        $"CREATE TABLE IF NOT EXISTS {table} ( {COLUMN_ID} INTEGER PRIMARY KEY, ";

    public static string GetCreateTableOtherEventsString() =>
        InitializeCreateTableString(TABLE_OTHER_EVENTS) + $"{COLUMN_NAME} TEXT, {COLUMN_PARAMS_JSON} TEXT, {TimeColumn} )";

    /// <summary>
    /// The time stands before the record's fields, so these start at column 2 of SELECT *.
    /// MigratedEvent.GetAllInDB reads by position and depends on this order.
    /// </summary>
    public static string GetCreateTableEventEntityString(string table, BaseEventEntity entity) =>
        InitializeCreateTableString(table) + $"{TimeColumn}, {BaseEventEntity.AllCreateFieldsToSqlString(entity)} )";

    /// <summary>Without a record, the table is "OtherEvents".</summary>
    public static void CheckCreateTableEvents(string table, BaseEventEntity? entity) =>
        new SQLiteService().EnsureTable(table,
            entity == null ? GetCreateTableOtherEventsString() : GetCreateTableEventEntityString(table, entity));

    /// <summary>
    /// The id and the time are left out, so SQLite assigns the key and fills in the current UTC
    /// time.
    /// </summary>
    public static string GetInsertIntoOtherEventsString() =>
        $"INSERT INTO {TABLE_OTHER_EVENTS} ( {COLUMN_NAME}, {COLUMN_PARAMS_JSON} ) VALUES ( ?1, ?2 )";

    /// <summary>The statement has one parameter for each field of each record.</summary>
    public static string GetInsertIntoEvenEntityString(string eventName, IReadOnlyList<BaseEventEntity> entities)
    {
        // The first record sets the column list and the width, so all records must have the same
        // fields in the same order. Two records of three fields give "( ?1, ?2, ?3 ), ( ?4, ?5, ?6
        // )".
        var width = entities[0].GetAllClassFields().Count();
        var rows = Enumerable.Range(1, entities.Count * width).Select(number => $"?{number}").Chunk(width);
        return $"INSERT INTO {eventName} ( {BaseEventEntity.AllFieldsToSqlString(entities[0])} ) VALUES " +
            string.Join(", ", rows.Select(row => $"( {string.Join(", ", row)} )"));
    }

    public static void InsertIntoOtherEvents(OtherEventEntity entity)
    {
        if (IsInBlacklist(entity.name)) return;
        CheckCreateTableEvents(TABLE_OTHER_EVENTS, null);
        new SQLiteService().ExecuteNonQuery(GetInsertIntoOtherEventsString(), [entity.name, entity.paramsJson]);
    }

    /// <summary>Ignores a name that is not organized: it would become SQL text.</summary>
    public static void InsertIntoEventEntityTable(string eventName, params IReadOnlyList<BaseEventEntity> entities)
    {
        // The empty list must be stopped here, since the first record is needed to create the
        // table.
        if (IsInBlacklist(eventName) || entities.Count == 0 || !BaseEventEntity.IsOrganizedEvent(eventName)) return;
        CheckCreateTableEvents(eventName, entities[0]);
        var database = new SQLiteService();
        // 250 records become statements of 100, 100 and 50 rows. Values are flattened record by
        // record to match the numbering of the parameters, and a null is bound as empty text. The
        // chunks are separate statements, so a failed one does not undo those before it.
        foreach (var rows in entities.Chunk(RowsPerInsert))
            database.ExecuteNonQuery(GetInsertIntoEvenEntityString(eventName, rows), [.. rows.SelectMany(row => row.GetAllFieldValues())]);
    }

    /// <summary>Stores one event.</summary>
    public sealed record EventDBAction(string eventName, Dictionary<string, object>? param) : DBAction
    {
        public void DoAction()
        {
            // The parameters are read when the action runs, not when it is queued, so the caller
            // must not change the dictionary after handing it over.
            var json = ParamsDictToJson(param);
            if (BaseEventEntity.IsOrganizedEvent(eventName))
                InsertIntoEventEntityTable(eventName, BaseEventEntity.FromJson(eventName, json));
            else InsertIntoOtherEvents(new OtherEventEntity(eventName, json));
        }
    }

    /// <summary>Stores many occurrences of one organized event.</summary>
    public sealed record EventMultiParamsDBAction(string eventName, List<Dictionary<string, object>> param) : DBAction
    {
        public void DoAction()
        {
            // An event that is not organized is dropped here, whereas EventDBAction would store it
            // in the shared table.
            if (BaseEventEntity.IsOrganizedEvent(eventName))
                InsertIntoEventEntityTable(eventName, param.ConvertAll(row => BaseEventEntity.FromJson(eventName, ParamsDictToJson(row))));
        }
    }
}
