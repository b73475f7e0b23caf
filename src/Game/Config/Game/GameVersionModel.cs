/*
 * Holds one number per table, which decides whether a local copy is still good enough.
 * LazyConfigLoader.SeedIfOutdated picks a number through a selector and compares the shipped
 * record with the one from the last run. Shipped 3 against recorded 2 replaces the local copy;
 * equal numbers keep it, provided that the copy and its version key exist.
 */
namespace Starlume;

/// <summary>The version number of every configuration table; a table is loaded again when its number rises.</summary>
public sealed class GameVersionModel
{
    public int config = 1;
    public int localization = 1;
    public int ConfigSongData_Version = 1;
    public int ConfigSongDataKid_Version = 1;
    public int ConfigUserLevel_Version = 1;
    public int ConfigCosmeticShop_version = 1;
    public int ConfigGacha_version = 1;
    public int ConfigLevelReward_version = 1;
    public int ConfigDailyReward_version = 1;
    public int ConfigUserSongPack_Version = 1;
    public int ConfigKidSongPack_Version = 1;
    public int Config_IAP_version = 1;
    public int ConfigSpecialSong_Version = 1;
    public int ConfigGenreSong_Version = 1;
    public int ConfigOnlineSong_Version = 1;
    public int ConfigArtistDiscovery_Version = 1;
    public int ConfigSongShard_Version = 1;
    public int ConfigWordHunt_Version = 1;
    public int ConfigKidModeAvatar_Version = 1;
    public int ConfigPersistentPlaylist_Version = 1;
    public int ConfigTutorialSongList_Version = 1;
    public int ConfigPlaylistIcon_Version = 1;
}
