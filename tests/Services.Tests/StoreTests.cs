/*
 * Checks that the SQLite store keeps its rows through restarts, failed transactions, damaged
 * pages, a lost file and a database written by an older version. Typically a test fills a store,
 * closes it, spoils or removes its file, and opens it again to see what is left. xUnit makes a new
 * instance for each test case, so no two share the temporary folder; Dispose deletes it, and the
 * stores have to be closed by then.
 */
namespace Starlume.Services.Tests;

public sealed class StoreTests : IDisposable
{
    private const string Create = "CREATE TABLE names (name TEXT)";
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("starlume-store-");

    private Store Open() => new(Path.Combine(_folder.FullName, Store.FileName));

    public void Dispose() => _folder.Delete(recursive: true);

    [Fact]
    public void RowsSurviveARestartAndANewSchemaStep()
    {
        const string hostile = "x'); DROP TABLE names; --";
        using (var store = Open())
        {
            store.AddSchema("test", Create);
            // The interpolated value has to reach SQLite as data: it holds a quote and a DROP
            // TABLE, and the reopened store must return it unchanged.
            store.Execute($"INSERT INTO names VALUES ({hostile})");
            // The DELETE runs while the exception's message is being built, so the row is already
            // gone inside the transaction when the throw comes. It is found again below because
            // the transaction rolls back.
            Assert.Throws<IOException>(() => store.Transaction<int>(() => throw new IOException($"{store.Execute($"DELETE FROM names")}")));
        }

        using var again = Open();
        // The first step is passed again and must be skipped, as creating the table twice would
        // fail. The new step gives the old row its default of 7.
        again.AddSchema("test", Create, "ALTER TABLE names ADD score INTEGER DEFAULT 7");
        Assert.Equal([(hostile, 7)], again.Query($"SELECT name, score FROM names", row => (row.GetString(0), row.GetInt32(1))));
    }

    /// <summary>Whichever page is overwritten: what is legible goes on, the copy gives the rest, and no kept file is replaced.</summary>
    [Theory]
    [InlineData(false, 0x00)]
    [InlineData(false, 0x5A)]
    [InlineData(true, 0x00)]
    [InlineData(true, 0x5A)]
    public void DamageCostsNoMoreThanThePageThatItHit(bool hasCopy, byte rubbish)
    {
        const int page = 4096;
        const int rows = 300;
        var path = Path.Combine(_folder.FullName, Store.FileName);
        var log = new List<string>();
        using (var store = Names())
        {
            // With a copy, rows 0 to 149 are in it, and 150 to 299 are in the main file alone.
            Add(0);
            if (hasCopy) store.KeepCopy();
            Add(rows / 2);

            // Some texts take several pages.
            void Add(int first) => store.Transaction(
                () => Enumerable.Range(first, rows / 2).Sum(
                    i => store.Execute($"INSERT INTO names VALUES ({i + new string('x', i % 100 == 0 ? 9000 : 90)})")));
        }

        var sound = File.ReadAllBytes(path);
        var losses = new List<int>();
        for (var start = 0; start < sound.Length; start += page)
        {
            // Each round starts from the sound bytes and spoils one page, so losses[n] belongs to
            // page n.
            var damaged = sound.ToArray();
            damaged.AsSpan(start, page).Fill(rubbish);
            File.WriteAllBytes(path, damaged);
            using (var store = Names())
            {
                // Every name stored before the damage ends in x, so a text whose tail was
                // overwritten counts as lost, and so does a missing row.
                losses.Add(rows - store.Query($"SELECT name FROM names", row => row.GetString(0)).Count(name => name[^1] == 'x'));
                Assert.Equal(1, store.Execute($"INSERT INTO names VALUES ({"new"})"));
            }

            File.Delete(path);
        }

        // A repair reports once and leaves one file behind, so equal counts show that no kept file
        // took the place of an earlier one.
        Assert.Equal(log.Count, Directory.GetFiles(_folder.FullName, "*.damaged-*").Length);
        // The first page of the table leads to its others, and three list all tables, which the copy does too.
        Assert.InRange(losses.Count(lost => lost > 45), 0, hasCopy ? 1 : 4);

        Store Names()
        {
            var store = new Store(path, log.Add);
            store.AddSchema("test", Create, "CREATE INDEX by_name ON names (name)");
            store.AddSchema("others", [.. Enumerable.Range(0, 40).Select(i => $"CREATE TABLE {new string('t', 30)}{i} (id TEXT)")]);
            return store;
        }
    }

    [Fact]
    public void AMissingFileComesBackFromItsCopy()
    {
        var path = Path.Combine(_folder.FullName, Store.FileName);
        for (var i = 0; i < 2; i++)
        {
            using var store = Open();
            store.AddSchema("test", Create);
            // i is also the number of rows expected: none in the first round, one from the copy in
            // the second.
            Assert.Equal(i, store.Query($"SELECT name FROM names", row => row.GetString(0)).Count);
            store.Execute($"INSERT INTO names VALUES ({"old"})");
            store.KeepCopy();
            // Closed before the file is deleted; the using closes it a second time, which Dispose
            // has to bear.
            store.Dispose();
            File.Delete(path);
        }
    }

    /// <summary>It would replace the file under the other one, whose later rows would be lost.</summary>
    [Fact]
    public void NobodyRepairsTheFileOfAnotherProgram()
    {
        using var first = Open();
        first.AddSchema("test", Create);
        first.Execute($"INSERT INTO names VALUES ({"old"})");
        first.KeepCopy();
        // Moves the rows from the write-ahead log into the main file, so that the zeros written
        // below hit the file that holds them.
        first.Execute($"PRAGMA wal_checkpoint(TRUNCATE)");
        using (var file = File.OpenWrite(Path.Combine(_folder.FullName, Store.FileName))) file.Write(new byte[16]);
        using (var second = Open()) Assert.Throws<IOException>(second.Open);
        Assert.Equal("old", first.Query($"SELECT name FROM names", row => row.GetString(0)).Single());
        first.Dispose();
        using var third = Open();
        third.AddSchema("test", Create);
        Assert.Equal("old", third.Query($"SELECT name FROM names", row => row.GetString(0)).Single());
    }

    [Fact]
    public async Task TheDatabaseOfAnEarlierVersionIsTakenOver()
    {
        // Without pooling, disposing the connection really closes the file before the server opens
        // it.
        using (var old =
            new Microsoft.Data.Sqlite.SqliteConnection($"Data Source={Path.Combine(_folder.FullName, Store.FileName)};Pooling=False"))
        {
            old.Open();
            using var command = old.CreateCommand();
            command.CommandText = "PRAGMA journal_mode = WAL;" + File.ReadAllText("OldDatabase.sql");
            command.ExecuteNonQuery();
        }

        await using var test = await TestServer.Start(options => options with { DataFolder = _folder.FullName });
        test.Clock.Now = new(2027, 1, 1, 0, 0, 0, TimeSpan.Zero);
        var owners = test.Server.Owners;
        // Ann's first device, one that has signed out, and one that has not
        foreach (var (token, isOwner) in new[] { ('a', true), ('b', false), ('c', true) })
            Assert.Equal(isOwner, owners.Claim(Caller.FromToken(new string(token, 64))!, "af-first"));
        var (device, id, _) = await test.SignUp("ann", "login");
        Assert.Equal("Star", test.Server.Accounts.NameOf(id));
        Assert.Equal("\"list\"", await device.GetStringAsync("storage/playlists/22222222-2222-2222-2222-222222222222.json"));
        // The older version knew Ann's second name only from the boards.
        foreach (var name in new[] { "Star", "Ann" }) await Assert.ThrowsAsync<HttpRequestException>(() => test.SignUp(name));
    }

    [Fact]
    public void TheFilesAreTheirUsersAlone()
    {
        if (OperatingSystem.IsWindows()) return;
        using var store = Open();
        store.Open();
        store.KeepCopy();
        var files = Directory.GetFiles(_folder.FullName);
        Assert.Equal(5, files.Length);
        foreach (var file in files) Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
    }
}
