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
            store.Execute($"INSERT INTO names VALUES ({hostile})");
            Assert.Throws<IOException>(() => store.Transaction<int>(() => throw new IOException($"{store.Execute($"DELETE FROM names")}")));
        }

        using var again = Open();
        again.AddSchema("test", Create, "ALTER TABLE names ADD score INTEGER DEFAULT 7");
        Assert.Equal([(hostile, 7)], again.Query($"SELECT name, score FROM names", row => (row.GetString(0), row.GetInt32(1))));
    }

    [Fact]
    public void ADamagedFileIsKeptAsideAndANewOneBegins()
    {
        var path = Path.Combine(_folder.FullName, Store.FileName);
        var rubbish = new string('?', 5000);
        File.WriteAllText(path, rubbish);
        var errors = new List<string>();
        using (var store = new Store(path, errors.Add))
        {
            store.AddSchema("test", Create);
            Assert.Equal(1, store.Execute($"INSERT INTO names VALUES ({"ann"})"));
        }

        Assert.Contains("damaged", Assert.Single(errors));
        Assert.Equal(rubbish, File.ReadAllText(path + ".damaged"));
        using var again = Open();
        Assert.Single(again.Query($"SELECT name FROM names", row => row.GetString(0)));
    }

    [Fact]
    public void AnIdBelongsToTheFirstDeviceAndToThoseThatSignIn()
    {
        var token = new string('a', 64);
        var first = Caller.FromToken(token)!;
        var second = Caller.FromToken(new string('b', 64))!;
        using var store = Open();
        var owners = new Owners(store);
        Assert.True(owners.Claim(first, "ann"));
        Assert.False(owners.Claim(second, "ann"));
        Assert.False(owners.Claim(second, ""));
        owners.Grant(second, "ann");
        Assert.True(owners.Claim(second, "ann") && owners.Claim(first, "ann"));
        Assert.DoesNotContain(token, store.Query($"SELECT token_hash FROM owners", row => row.GetString(0)));
    }
}
