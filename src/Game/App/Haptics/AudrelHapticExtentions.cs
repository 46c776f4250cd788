/*
 * Gives callers constants for the two kinds of text key that HapticManager works with: banks,
 * which are loaded and unloaded, and patterns, which are played by name. The manager compares them
 * with the bank and name columns of its table, so a value here and its rows there must change
 * together. A pattern name without a row brings no vibration, at most a line in the log.
 */
namespace Velmora.Game.App;

/// <summary>Names of the vibrations that screens ask for; content/haptics.csv tells what they are.</summary>
public static class AudrelHapticExtentions
{
    /// <summary>
    /// Loaded banks are a set, not a count: after two loads of HB_SHOP, a single unload removes it.
    /// PlayHaptic finds only patterns whose bank is loaded; PlayClip and TryPlayClip don't look at
    /// banks.
    /// </summary>
    public static class HAPTICBANKS
    {
        public const string HB_MATCH = "HapticBank_match";
        public const string HB_SQUADBUILDING = "HapticBank_squadBuilding";
        public const string HB_COLLECTION = "HapticBank_collection";
        public const string HB_COLLECTIONBOARD = "HapticBank_collectionBoard";
        public const string HB_SHOP = "HapticBank_shop";
        public const string HB_DAILYDRILLS = "HapticBank_dailyDrills";
        public const string HB_GLOBAL = "HapticBank_global";
        public const string HB_POSTMATCH = "HapticBank_postMatch";
        public const string HB_PREMATCH = "HapticBank_preMatch";
        public const string HB_REWARDS = "HapticBank_rewards";
        public const string HB_TALENTSCOUT = "HapticBank_talentScout";
        public const string HB_VIPEVENTS = "HapticBank_vipEvent";
        public const string HB_QUICKMATCH = "HapticBank_quickMatch";
    }

    /// <summary>
    /// When a name has rows in several banks, PlayHaptic takes the first row whose bank is loaded,
    /// PlayClip the first of all. While a pattern that PlayHaptic started with priority 1 is
    /// playing, its next call drops a row with 2 but lets one with 1 replace it.
    /// </summary>
    public static class HAPTICEVENTS
    {
        /// <summary>
        /// The numbers in these names are only text to the code; what the device plays is parsed
        /// from the fourth column of the row.
        /// </summary>
        public const string HAPTICINTENSITY_40 = "hap_transient_strength_40_20ms";
        public const string HAPTICINTENSITY_60 = "hap_transient_strength_60_20ms";
        public const string HAPTICINTENSITY_80 = "hap_transient_strength_80_20ms";
        public const string HAPTICINTENSITY_100 = "hap_transient_strength_100_20ms";
        public const string HAPTIC_SME2_SSUBSTITUTION = "Haptic_SME2_Substitution";
        public const string HAPTIC_SHOP_REWARD_OBTAINED = "hap_ui_reward_dailyReward_get";
        public const string HAPTIC_CARDPROGRESSION_LEVEL2 = "hap_cardProgression_level2";
        public const string HAPTIC_CARDPROGRESSION_LEVEL3 = "hap_cardProgression_level3";
        public const string HAPTIC_CARDPROGRESSION_LEVEL4 = "hap_cardProgression_level4";
        public const string HAPTIC_CARDPROGRESSION_LEVEL5 = "hap_cardProgression_level5";
        public const string HAPTIC_POSTMATCH_CARDSXP_DISTRIBUTION = "hap_postmatch_cardsXP_distribution";
        public const string HAPTIC_POSTMATCH_CARDSXP_PLAYEROFMATCH = "hap_postmatch_cardsXP_playerOfMatch_last";
        public const string HAPTIC_DAILYDRILLS_COMPLETEDALLTASKS = "hap_dailyDrills_completedAllTasks_jingle";
        public const string HAPTICS_DAILYDRILLS_POSTREWARDS = "hap_dailyDrills_postRewards_jingle";
        public const string HAPTICS_DAILYDRILLS_TASKCOMPLETED = "hap_dailyDrills_taskCompleted_jingle";
        public const string HAPTICS_TALENTSCOUT_FRESHDROP = "hap_ui_talentScout_freshDrop";
        public const string HAPTICS_TALENTSCOUT_ACCEPTPLAYER = "hap_ui_talentScout_acceptPlayer";
        /// <summary>
        /// The lookup is exact, letter by letter and in case: respelling the value only here would
        /// leave it without its row.
        /// </summary>
        public const string HAPTICS_TALENTSCOUT_DISCARDPLAYER = "hap_ui_talentScout_discadPlayer";
        public const string HAPTICS_REWARD_GLOBAL_CHECKMARK = "hap_ui_reward_global_checkmark";
        public const string HAPTICS_REWARD_REWARDSSUMMARY_SHORT = "hap_ui_reward_rewardsSummary_short";
        public const string HAPTICS_REWARD_REWARDSSUMMARY = "hap_ui_reward_rewardsSummary";
        public const string HAPTICS_QUICKMATCH_DRAW = "hap_quickMatch_draw";
        public const string HAPTICS_QUICKMATCH_LOSS = "hap_quickMatch_loss";
        public const string HAPTICS_QUICKMATCH_SCORE_OPPONENT = "hap_quickMatch_score_opponent";
        public const string HAPTICS_QUICKMATCH_SCORE_OWN = "hap_quickMatch_score_own";
        public const string HAPTICS_QUICKMATCH_SCORE_VICTORY = "hap_quickMatch_victory";
        public const string HATPICS_SQUAD_STAMINA_REFILLSQUAD = "hap_squad_stamina_refillSquad";
        public const string HAPTICS_COLLECTIONBOARD_SET_OPEN = "hap_collectionBoard_set_open";
    }
}
