namespace Starlume;

/// <summary>One purchase. <paramref name="id"/> is the product's; the quantity is not stored.</summary>
public sealed record IAPHistoryEntity(string id, int qty, string purchaseDate);

/// <summary>A named fact about purchases.</summary>
public sealed record IAPInfosEntity(string key, string value)
{
    private static long IAPInfoGlobalId;

    /// <summary>Counts the records of this run; the table has ids of its own.</summary>
    public long id { get; } = Interlocked.Increment(ref IAPInfoGlobalId);
}

/// <summary>A named fact about the player.</summary>
public sealed record UserPropertiesEntity(string key, string value)
{
    private static long userPropertiesGlobalId;

    public long id { get; } = Interlocked.Increment(ref userPropertiesGlobalId);
}

/// <summary>A scheduled notification. The times are milliseconds since 1970 UTC.</summary>
public sealed record LocalNotificationEntity(
    string notificationId, int clonedId, long expectedShowTimeUnix, long scheduleTimeUnix, long receiveTimeUnix, bool eventLogged);

/// <summary>The purchases, one row for each purchase date.</summary>
public sealed class SQLiteTableIAPHistory()
    : SQLiteTable<SQLiteTableIAPHistory, IAPHistoryEntity>(TABLE_NAME, [(COLUMN_DATE, "TEXT"), (COLUMN_PRDID, "TEXT")], COLUMN_DATE)
{
    public const string TABLE_NAME = "IAPHistory";
    public const string COLUMN_PRDID = "productId";
    public const string COLUMN_DATE = "purchaseDate";

    protected override object?[] Values(IAPHistoryEntity entity) => [entity.purchaseDate, entity.id];
}

/// <summary>Facts about purchases, one row for each key.</summary>
public sealed class SQLiteTableIAPInfos()
    : SQLiteTable<SQLiteTableIAPInfos, IAPInfosEntity>(TABLE_NAME, [(COLUMN_KEY, "TEXT"), (COLUMN_VALUE, "TEXT")], COLUMN_KEY)
{
    public const string TABLE_NAME = "IAPInfos";
    public const string COLUMN_KEY = "key";
    public const string COLUMN_VALUE = "value";

    protected override object?[] Values(IAPInfosEntity entity) => [entity.key, entity.value];
}

/// <summary>Facts about the player, one row for each key.</summary>
public sealed class SQLiteTableUserProperties()
    : SQLiteTable<SQLiteTableUserProperties, UserPropertiesEntity>(TABLE_NAME, [(COLUMN_KEY, "TEXT"), (COLUMN_VALUE, "TEXT")], COLUMN_KEY)
{
    public const string TABLE_NAME = "UserProps";
    public const string COLUMN_KEY = "key";
    public const string COLUMN_VALUE = "value";

    /// <summary>Deliberately stores nothing: nobody reads the table, and the writes would open the database at every start.</summary>
    public static new void InsertOrUpdateIfExist(UserPropertiesEntity entity)
    {
    }

    protected override object?[] Values(UserPropertiesEntity entity) => [entity.key, entity.value];
}

/// <summary>The scheduled notifications, one row for each id and show time.</summary>
public sealed class SQLiteTableLocalNotification() : SQLiteTable<SQLiteTableLocalNotification, LocalNotificationEntity>(
    TABLE_NAME,
    [
        (COLUMN_NOTIFICATION_ID, "TEXT"), (COLUMN_CLONED_ID, "INTEGER"), (COLUMN_EXPECTED_SHOW_TIME_UNIX, "INTEGER"),
        (COLUMN_SCHEDULE_TIME_UNIX, "INTEGER"), (COLUMN_RECEIVE_TIME_UNIX, "INTEGER"), (COLUMN_EVENT_LOGGED, "BOOLEAN"),
    ],
    COLUMN_NOTIFICATION_ID,
    COLUMN_EXPECTED_SHOW_TIME_UNIX)
{
    public const string TABLE_NAME = "LocalNotification";
    public const string COLUMN_NOTIFICATION_ID = "notificationId";
    public const string COLUMN_CLONED_ID = "clonedId";
    public const string COLUMN_EXPECTED_SHOW_TIME_UNIX = "expectedShowTimeUnix";
    public const string COLUMN_SCHEDULE_TIME_UNIX = "scheduleTimeUnix";
    public const string COLUMN_RECEIVE_TIME_UNIX = "receiveTimeUnix";
    public const string COLUMN_EVENT_LOGGED = "eventLogged";

    /// <summary>Reads at once, without waiting for queued writes.</summary>
    public static List<LocalNotificationEntity> GetAllUnloggedNotification()
    {
        var found = new SQLiteService().ExecuteQuery($"SELECT * FROM {TABLE_NAME} WHERE {COLUMN_EVENT_LOGGED} = FALSE");
        return
        [
            .. found.rows.Select((_, row) => new LocalNotificationEntity(
                found.GetValueInRow(row, 1), found.GetIntValueInRow(row, 2), found.GetLongValueInRow(row, 3),
                found.GetLongValueInRow(row, 4), found.GetLongValueInRow(row, 5), found.GetBoolValueInRow(row, 6))),
        ];
    }

    protected override object?[] Values(LocalNotificationEntity entity) =>
    [
        entity.notificationId, entity.clonedId, entity.expectedShowTimeUnix, entity.scheduleTimeUnix, entity.receiveTimeUnix,
        entity.eventLogged,
    ];
}
