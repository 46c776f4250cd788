namespace Velmora.Game.App;

/// <summary>
/// Names of the sounds' world that code uses; content/sounds tells what is heard. Events that only a screen's layout posts need no constant.
/// </summary>
public static class AudioIds
{
    /// <summary>Groups whose value chooses what an event plays.</summary>
    public static class SWITCHES
    {
        public const string AUDIOSWITCH_CARDUPGRADE = "AUDIOSWITCH_CARDUPGRADE";
        public const string AUDIOSWITCH_CURRENCYTYPE = "AUDIOSWITCH_CURRENCYTYPE";
        public const string AUDIOSWITCH_OVRTYPE = "AUDIOSWITCH_OVRTYPE";
        public const string AUDIOSWITCH_SQUADENV = "AUDIOSWITCH_SQUADENV";
    }

    public static class GAME_PARAMETERS
    {
        public const string AUDIOPARAM_DISTANCEFROMEDGE = "AUDIOPARAM_DISTANCEFROMEDGE";
        public const string AUDIOPARAM_FADER_MASTER = "AUDIOPARAM_FADER_MASTER";
        public const string AUDIOPARAM_FADER_MUSIC = "AUDIOPARAM_FADER_MUSIC";
        public const string AUDIOPARAM_FADER_SFX = "AUDIOPARAM_FADER_SFX";
        public const string AUDIOPARAM_FADER_ENVIRONMENT = "AUDIOPARAM_FADER_ENVIRONMENT";
    }
}
