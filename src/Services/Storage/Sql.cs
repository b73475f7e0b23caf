/*
 * Turns interpolated strings into SQLite commands whose holes are bound parameters, reads single
 * integers through such commands, and runs plain SQL text as it stands.
 */
using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Starlume.Services;

/// <summary>Short forms for statements.</summary>
internal static class Sql
{
    // SQLITE_CORRUPT and SQLITE_NOTADB
    private const int Corrupt = 11;
    private const int NotADatabase = 26;

    public static bool IsDamage(this SqliteException exception) => exception.SqliteErrorCode is Corrupt or NotADatabase;

    public static SqliteCommand Command(this SqliteConnection connection, FormattableString sql)
    {
        var command = connection.CreateCommand();
        var names = new object[sql.ArgumentCount];
        for (var i = 0; i < names.Length; i++)
            names[i] = command.Parameters.AddWithValue($"@p{i}", sql.GetArgument(i) ?? DBNull.Value).ParameterName;
        command.CommandText = string.Format(CultureInfo.InvariantCulture, sql.Format, names);
        return command;
    }

    /// <summary>
    /// Binds nothing: an interpolated argument arrives here as finished text, values included.
    /// </summary>
    public static void Run(this SqliteConnection connection, string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }

    /// <summary>The statement's one value; 0 without a row.</summary>
    public static long Number(this SqliteConnection connection, FormattableString sql)
    {
        using var command = connection.Command(sql);
        // SQLite integers arrive as long; NULL or a value of another type also gives 0.
        return command.ExecuteScalar() as long? ?? 0;
    }
}
