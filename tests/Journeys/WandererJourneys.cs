namespace Velmora.Tests; public class WandererJourneys;
