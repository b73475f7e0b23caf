using System.Buffers.Binary;
using Microsoft.Data.Sqlite;
using static SQLitePCL.raw;

namespace Starlume.Services;

/// <summary>Fills a new database with what is legible of a damaged one, and with what that lacks from an older copy.</summary>
internal static class Salvage
{
    private const int PageSize = 4096;
    private const int FileHeader = 100;
    private const byte InnerPage = 5;

    /// <summary>Returns the tables of which the newest rows may be lost. The damaged file may be changed.</summary>
    public static List<string> Run(SqliteConnection target, string damaged, string copy)
    {
        if (File.Exists(damaged) && !HasTables(damaged) && HasTables(copy)) TakeOverSchema(copy, damaged);
        using var newest = TryOpen(damaged);
        using var older = TryOpen(copy);
        // What triggers would add comes with the rows.
        sqlite3_db_config(target.Handle, SQLITE_DBCONFIG_ENABLE_TRIGGER, 0, out _);
        using var transaction = target.BeginTransaction();
        var lost = target.Texts($"SELECT name FROM sqlite_schema WHERE type = 'table' AND name NOT LIKE 'sqlite_%' AND name <> 'schemas'")
            .FindAll(table => !CopyRows(newest, target, table));
        foreach (var table in lost) CopyRows(older, target, table);
        transaction.Commit();
        sqlite3_db_config(target.Handle, SQLITE_DBCONFIG_ENABLE_TRIGGER, 1, out _);
        return lost;
    }

    private static bool HasTables(string file)
    {
        using var connection = TryOpen(file);
        return connection != null && ColumnsOf(connection, "schemas").Count > 0;
    }

    /// <summary>
    /// Without the pages that list the tables, none of them could be read. In the copy, which was made page by page, they have the
    /// same places and nearly always the same content.
    /// </summary>
    private static void TakeOverSchema(string copy, string damaged)
    {
        using var source = File.OpenRead(copy);
        using var target = File.OpenWrite(damaged);
        var content = new byte[PageSize];
        var pages = new List<uint> { 1 };
        for (var i = 0; i < pages.Count; i++)
        {
            source.Position = target.Position = (pages[i] - 1L) * PageSize;
            source.ReadExactly(content);
            var node = content.AsSpan(i == 0 ? FileHeader : 0);
            if (node[0] == InnerPage)
            {
                pages.Add(BinaryPrimitives.ReadUInt32BigEndian(node[8..]));
                for (var cell = BinaryPrimitives.ReadUInt16BigEndian(node[3..]) - 1; cell >= 0; cell--)
                    pages.Add(
                        BinaryPrimitives.ReadUInt32BigEndian(
                            content.AsSpan(BinaryPrimitives.ReadUInt16BigEndian(node[(12 + 2 * cell)..]))));
            }

            // Then the length of the file counts, not that of the copy.
            if (i == 0) content.AsSpan(92, 4).Clear();
            target.Write(content);
        }
    }

    private static SqliteConnection? TryOpen(string file)
    {
        try
        {
            return File.Exists(file) ? DatabaseFile.Connect(file) : null;
        }
        catch (SqliteException)
        {
            return null;
        }
    }

    /// <summary>Returns false when a part of the table cannot be read.</summary>
    private static bool CopyRows(SqliteConnection? source, SqliteConnection target, string table)
    {
        if (source == null || ColumnsOf(source, table).Intersect(ColumnsOf(target, table)).ToList() is not { Count: > 0 } columns)
            return false;
        using var insert = target.CreateCommand();
        // The order of some tables is that of the row ids.
        columns.Insert(0, "_rowid_");
        var names = string.Join(", ", columns);
        var values = columns.Select((_, i) => insert.Parameters.AddWithValue($"@p{i}", DBNull.Value)).ToArray();
        var parameters = string.Join(", ", values.Select(value => value.ParameterName));
        insert.CommandText = $"INSERT OR IGNORE INTO {table} ({names}) VALUES ({parameters})";
        var select = $"SELECT {names} FROM {table} WHERE _rowid_ > @after ORDER BY _rowid_";
        var isWhole = true;
        for (long? after = 0; after != null;)
        {
            var last = after.Value;
            try
            {
                foreach (var row in Rows(source, select, last))
                {
                    last = (long)row[0];
                    if (row.Any(IsRubbish))
                    {
                        isWhole = false;
                        continue;
                    }

                    for (var i = 0; i < values.Length; i++) values[i].Value = row[i];
                    insert.ExecuteNonQuery();
                }

                return isWhole;
            }
            catch (SqliteException)
            {
                isWhole = false;
                after = NextLegible(source, select, last);
            }
        }

        return false;
    }

    /// <summary>A place behind the damage; null when nothing legible follows.</summary>
    private static long? NextLegible(SqliteConnection source, string select, long after)
    {
        var (bad, good) = (after, after);
        for (long step = 1; good == after; step *= 2)
        {
            if (step > long.MaxValue / 4 || after > long.MaxValue / 4) return null;
            if (!IsLegible(source, select, after + step)) bad = after + step;
            else good = after + step;
        }

        while (good - bad > 1)
        {
            var middle = bad + (good - bad) / 2;
            if (IsLegible(source, select, middle)) good = middle;
            else bad = middle;
        }

        return good;
    }

    private static bool IsLegible(SqliteConnection source, string select, long after)
    {
        try
        {
            return Rows(source, select + " LIMIT 1", after).Count() <= 1;
        }
        catch (SqliteException)
        {
            return false;
        }
    }

    private static IEnumerable<object[]> Rows(SqliteConnection source, string select, long after)
    {
        using var command = source.CreateCommand();
        command.CommandText = select;
        command.Parameters.AddWithValue("@after", after);
        using var reader = command.ExecuteReader();
        while (reader.Read())
        {
            var row = new object[reader.FieldCount];
            reader.GetValues(row);
            yield return row;
        }
    }

    /// <summary>No service stores such a text.</summary>
    private static bool IsRubbish(object value) => value is string text && text.AsSpan().ContainsAny('\0', '\uFFFD');

    /// <summary>None when the table is unknown or cannot be read.</summary>
    private static List<string> ColumnsOf(SqliteConnection connection, string table)
    {
        try
        {
            return connection.Texts($"SELECT name FROM pragma_table_info({table})");
        }
        catch (SqliteException)
        {
            return [];
        }
    }

    private static List<string> Texts(this SqliteConnection connection, FormattableString sql)
    {
        using var command = connection.Command(sql);
        using var reader = command.ExecuteReader();
        var texts = new List<string>();
        while (reader.Read()) texts.Add(reader.GetString(0));
        return texts;
    }
}
