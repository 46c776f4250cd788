/*
 * Names the sound banks and adds two helpers to SoundPlayer: one plays the boot sound a single
 * time, the other unloads a bank after a delay. Neither keeps anything here; what has been played
 * is remembered as a state in the player itself.
 */
namespace Velmora.Game.App;

/// <summary>The sounds that screens hold ready while they are open.</summary>
public static class AudrelAudioExtensions
{
    /// <summary>
    /// The values differ from the constants' names in case, as in SB_PreMatch, and Init has no
    /// prefix, so pass the constant and don't type its name.
    /// </summary>
    public static class BANKS
    {
        public const string INIT = "Init";
        public const string SB_DIVISIONS = "SB_Divisions";
        public const string SB_FTUE = "SB_FTUE";
        public const string SB_GLOBAL = "SB_Global";
        public const string SB_LOGIN = "SB_Login";
        public const string SB_PREMATCH = "SB_PreMatch";
        public const string SB_MATCH = "SB_Match";
        public const string SB_POSTMATCH = "SB_PostMatch";
        public const string SB_REWARDS = "SB_Rewards";
        public const string SB_SETTINGS = "SB_Settings";
        public const string SB_SPLASHSCREEN = "SB_Splashscreen";
        public const string SB_SQUADBUILDING = "SB_SquadBuilding";
        public const string SB_SHOP = "SB_Shop";
        public const string SB_DAILYDRILLS = "SB_DailyDrills";
        public const string SB_TALENTSCOUT = "SB_TalentScout";
        public const string SB_VIPEVENTS = "SB_VIPEvents";
        public const string SB_COLLECTION = "SB_Collection";
        public const string SB_QUICKMATCH = "SB_QuickMatch";
        public const string SB_REGIONMAP = "SB_RegionMap";
        public const string SB_SOCIAL = "SB_Social";
        public const string SB_COLLECTIONBOARD = "SB_CollectionBoard";
        public const string SB_LOGINSTREAK = "SB_LoginStreak";
        public const string SB_HOMESCREEN = "SB_Homescreen";
        public const string SB_CARDINSPECTOR = "SB_CardInspector";
    }

    /// <summary>Once in a run, by the first screen that asks.</summary>
    public static void PlayBootLoaded(this SoundPlayer sounds)
    {
        const string BootSwitch = "AUDIOSWITCH_BOOT", BootPlayed = "LOADEDPLAYED";
        // The first call finds another state, posts the event and sets LOADEDPLAYED; later calls
        // on the same player end here.
        if (sounds.GetState(BootSwitch) == BootPlayed) return;
        sounds.Post("AUE_BOOT_LOADED");
        sounds.SetState(BootSwitch, BootPlayed);
    }

    /// <summary>Gives a bank back a little later, so that the last sounds of a closing screen still come from memory.</summary>
    public static void UnloadSoundBank(this SoundPlayer sounds, string bankID, int delaySeconds) => Detached.Run(async () =>
    {
        // The caller doesn't wait for this and gets nothing to cancel it with, so the unload
        // follows even if the screen has opened again by then.
        await Task.Delay(TimeSpan.FromSeconds(delaySeconds));
        sounds.UnloadBank(bankID);
    });
}
