/*
 * Runs a fixed list of back-fills, spread over frames, when the app's version compares higher than
 * the recorded one and the tutorial is done. MigrateEvents is the entry point: it fills the list,
 * starts the routine if needed, records the version and schedules the removal of its own node. Two
 * preferences carry the state between runs: the last version seen and the class names of the
 * finished migrations, so a later version runs just those still pending.
 */
using System.Collections;
using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>At the first run of a new version, back-fills the event tables from the counts and from the profile's songs.</summary>
public sealed class SQLiteEventMigration : MonoSingleton<SQLiteEventMigration>
{
    public const string PREF_LAST_APP_VERSION = "PREF_LAST_APP_VERSION";
    public const string PREF_DONE_MIGRATION = "PREF_DONE_MIGRATION";

    public List<MigratedEvent> migratedEvents { get; private set; } = [];

    /// <summary>
    /// The default compares lower than a version such as "1.2.0", so an installation without a
    /// recorded version counts as updated.
    /// </summary>
    public static bool ShouldMigrate() => AppIsNewerVersionThan(Prefs.GetString(PREF_LAST_APP_VERSION, "00.000.000")) && IsTutorialDone();
    public static bool IsTutorialDone() => PlayerDataService.Instance.IsInit() && PlayerDataService.Instance.isTutorialDone;
    public static bool AppIsNewerVersionThan(string version) => CompareVersion(GameConsts.VERSION, version) > 0;

    /// <summary>Compares as text, so 1.10 comes before 1.9.</summary>
    public static int CompareVersion(string first, string second) => CultureInfo.CurrentCulture.CompareInfo.Compare(first, second);

    public static string GetMigrationClassName(MigratedEvent migration) => migration.GetType().Name;
    /// <summary>
    /// This is a plain substring search, so no migration's class name may be contained in
    /// another's. Renaming a class makes its migration pending again.
    /// </summary>
    public static bool IsDoneMigration(MigratedEvent migration) =>
        Prefs.GetString(PREF_DONE_MIGRATION).Contains(GetMigrationClassName(migration));

    public static void SaveDoneMigration(MigratedEvent migration)
    {
        // Names are appended behind a comma, so the text starts with one:
        // ",MigratedPassTutorial,MigratedDoneDemogSurvey".
        Prefs.SetString(PREF_DONE_MIGRATION, $"{Prefs.GetString(PREF_DONE_MIGRATION)},{GetMigrationClassName(migration)}");
        Prefs.SaveSoon();
    }

    public static void CheckUpdateLastVersion()
    {
        Prefs.SetString(PREF_LAST_APP_VERSION, GameConsts.VERSION);
        Prefs.SaveSoon();
    }

    /// <summary>Each version has one chance: it is recorded whether or not the migration starts.</summary>
    public void MigrateEvents()
    {
        // The order matters: both routines read the list that Init fills, and ShouldMigrate must
        // see the old version before CheckUpdateLastVersion overwrites it.
        Init();
        if (ShouldMigrate()) StartRoutine(Migrate());
        CheckUpdateLastVersion();
        // With the twelve entries of Init the node lives for 22 seconds, while Migrate needs about
        // a frame for each pending entry.
        StartRoutine(DestroyAfter(migratedEvents.Count + 10));
    }

    public void Init() => migratedEvents =
    [
        new MigratedPassTutorial(), new MigratedDoneDemogSurvey(), new MigratedSongUnlock(), new MigratedUniqueSongStart(),
        new MigratedUniqueSongEnd(), new MigratedSongStart(), new MigratedSongResult(), new MigratedSongClick(), new MigratedSongAp(),
        new MigratedMeStart(), new MigratedMeResult(), new MigratedSongEnd(),
    ];

    public IEnumerator Migrate()
    {
        foreach (var migration in migratedEvents.Where(migration => !IsDoneMigration(migration)))
        {
            migration.Migrate();
            // Marked after the call, so an exception in Migrate leaves the entry pending. An entry
            // that found nothing to back-fill is marked too.
            SaveDoneMigration(migration);
            yield return Wait.EndOfFrame;
        }
    }

    private IEnumerator DestroyAfter(int seconds)
    {
        yield return Wait.Seconds(seconds);
        Node.Destroy();
    }
}
