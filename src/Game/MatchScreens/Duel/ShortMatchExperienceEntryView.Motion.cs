/*
 * Computes each pose of an entry from the time alone, so a frame may be skipped or shown again.
 * ShowIntro brings the cards together and ends in the pose with which ShowOutcome begins;
 * ShowOutcome hands the same time to the cards, ball, banner and lights, which all turn on Kick
 * and Impact. ShowReplay runs that outcome again, faster. Across mirrors the scene, so the ways
 * are written once, for a side that begins at the left.
 */
using Avalonia.Controls;
using Velmora.Game.UI;
using static Velmora.Game.Matches.MatchWebSocketMessages;

namespace Velmora.Game.MatchScreens;

/// <summary>How an entry moves. Times are seconds, ways are units of the stage; a way across is counted from the side that begins towards the other.</summary>
public partial class ShortMatchExperienceEntryView
{
    const double IntroLength = 0.6, Meeting = 0.3;
    /// <summary>
    /// The last moves must end before OutcomeLength: the banner settles at 1.45 + 0.35 = 1.8. A
    /// longer move would be cut off at 2.1.
    /// </summary>
    const double OutcomeLength = 2.1, Kick = 0.4, Impact = 0.68;

    /// <summary>The banner leaves the middle, and the event's sign takes its place.</summary>
    const double Settling = 1.45;

    const double StampLength = 0.2, ReplayLength = 0.8;
    const double HighestIntensity = 5;

    /// <summary>A save belongs to the keeper's side, but begins with the other's shot.</summary>
    bool BeginsLeft => CurrentEventData.Type switch
    {
        MatchEventType.Save => !CurrentEventData.IsHome,
        MatchEventType.Substitution => true,
        _ => CurrentEventData.IsHome,
    };

    /// <summary>
    /// Multiplies ways and angles across: a goal by the opponent sends the ball to -620 instead of
    /// 620.
    /// </summary>
    double Across => BeginsLeft ? 1 : -1;

    void ShowIntro(double time)
    {
        // The square makes the cards start slowly and meet fast: halfway to Meeting they are still
        // 570 of the 760 away. The second term is the recoil after they meet.
        var away = 760 * (1 - Math.Pow(time.Share(0, Meeting), 2)) + 26 * time.Swing(Meeting, IntroLength);
        Card1Holder.Pose(-away, angle: -away / 60);
        Card2Holder.Pose(away, angle: away / 60);
        ShowLight(time.Share(0, Meeting), winner: 0);
        Cut.Opacity = CurrentEventData.IsDuel ? time.Share(Meeting, Meeting + 0.1) : 0;
        // Outside a duel the ball fades out here, because ShowBall keeps it at 0 from the first
        // frame of the outcome.
        Ball.Pose(scale: 1 + 0.3 * time.Swing(Meeting, IntroLength), opacity: CurrentEventData.IsDuel ? 1 : 1 - time.Share(0, Meeting));
        Icon.Opacity = Banner.Opacity = 0;
    }

    void ShowOutcome(double time)
    {
        var decided = time.Arrive(Impact, Impact + 0.5);
        var firstWins = CurrentEventData.Type == MatchEventType.Goal;
        // Of all types, Goal alone lets the side that begins keep its light; after a save or a
        // miss the other side has it.
        ShowLight(1, (firstWins ? 1 : -1) * decided);
        ShowCards(time, decided);
        ShowBall(time);
        ShowBanner(time);
        Cut.Opacity = CurrentEventData.IsDuel ? 1 - time.Share(Kick, Impact) : 0;
    }

    /// <summary>
    /// Skips the wind-up before the kick and fits the remaining 1.7 seconds into 0.8, about twice
    /// the speed.
    /// </summary>
    void ShowReplay(double time) => ShowOutcome(double.Lerp(Kick, OutcomeLength, time / ReplayLength));

    void ShowStamp(double time) => Banner.Pose(scale: 1.5 - 0.5 * time.Land(0, StampLength));

    /// <param name="winner">1 leaves the light to the side that begins, -1 to the other.</param>
    void ShowLight(double light, double winner)
    {
        // Across turns the winner from beginning side into left side: when the opponent scores, 1
        // * -1 puts out the left light.
        LeftLight.Opacity = Light(CurrentEventData.HomeIntensity, winner * Across);
        RightLight.Opacity = Light(CurrentEventData.AwayIntensity, -winner * Across);

        // Intensity 3 gives 0.5 + 0.3 = 0.8 while nothing is decided. A luck of 1 or -1 then
        // outweighs intensities from 0 to 5, and the clamp leaves 1 or 0.
        double Light(int intensity, double luck) => light * Math.Clamp(0.5 + 0.5 * intensity / HighestIntensity + luck, 0, 1);
    }

    void ShowCards(double time, double decided)
    {
        // For a save by the player's side, first is Card2Holder, the shooter, and second is the
        // keeper.
        var (first, second) = BeginsLeft ? (Card1Holder, Card2Holder) : (Card2Holder, Card1Holder);
        // The card first draws back by up to 60, then thrusts forward by up to 110; the two
        // overlap shortly before the kick.
        var lunge = 110 * time.Swing(Kick - 0.08, Kick + 0.3) - 60 * time.Swing(0, Kick);
        var dive = time.Swing(Kick, Impact + 0.3);
        var shake = 26 * time.Shake(Impact, Impact + 0.5);
        switch (CurrentEventData.Type)
        {
            case MatchEventType.Goal:
                Stand(first, lunge, -70 * time.Swing(Impact, Impact + 0.45), lunge / 18, rise: decided);
                Stand(second, shake, 110 * dive, -12 * dive, fall: decided);
                break;
            case MatchEventType.Save:
                Stand(first, lunge, 0, lunge / 18, fall: decided);
                Stand(second, shake, -70 * dive, 7 * dive, rise: decided);
                break;
            case MatchEventType.Miss:
                Stand(first, lunge, 0, lunge / 18, fall: decided);
                Stand(second, 0, -50 * dive, 0);
                break;
            case MatchEventType.Injury:
                Stand(first, -70 * dive + shake, 0, -6 * decided, fall: decided);
                // Ways are counted from the beginning side, so the minus moves the second card
                // towards the first.
                Stand(second, -lunge, 0, -lunge / 18);
                break;
            case MatchEventType.Substitution:
                // Finishes at Impact, just when decided begins to lift the card that comes on.
                Stand(first, 0, 0, 0, fall: time.Arrive(Kick, Impact));
                Stand(second, 0, -70 * dive, 0, rise: decided);
                break;
            default:
                // A fall of 1 lowers a card by 30 and leaves 0.55 of its opacity. A red card goes
                // past that, to 39 and about 0.41; the other events here stop halfway.
                Stand(first, lunge, 0, lunge / 18, fall: decided * (CurrentEventData.Type == MatchEventType.CardRed ? 1.3 : 0.5));
                Stand(second, 26 * time.Shake(Kick, Kick + 0.5), 0, 0);
                break;
        }

        void Stand(Control card, double across, double down, double lean, double rise = 0, double fall = 0) =>
            card.Pose(Across * across, down + 30 * fall, 1 + 0.04 * rise - 0.14 * fall, Across * lean, 1 - 0.45 * fall);
    }

    /// <summary>Drawn to the shooter's foot, then past the keeper, into his hands, or over everything.</summary>
    void ShowBall(double time)
    {
        // After starts where flight ends, so each end point below is where the ball is at Impact,
        // and the terms with after carry it on. A saved ball climbs from -160 to about -601 and
        // drops back to -520.
        var (flight, after) = (time.Share(Kick, Impact), time.Share(Impact, Impact + 0.5));
        var (x, y, scale) = CurrentEventData.Type switch
        {
            MatchEventType.Goal => (620 + 30 * after, -400 + 260 * after * after, 0.8),
            MatchEventType.Save => (330 - 420 * after, -160 - 900 * after * (1.4 - after), 1.1),
            _ => (560 + 500 * after, -760 - 420 * after, 0.6),
        };
        // Done 0.05 seconds before the kick, so the ball rests at the foot for a moment before it
        // flies.
        var drawn = time.Arrive(0, Kick - 0.05);
        Ball.Pose(
            Across * double.Lerp(-190 * drawn, x, flight), double.Lerp(300 * drawn, y, flight), double.Lerp(1, scale, flight) + 0.5 * flight.Swing(0, 1),
            Across * 900 * (flight + after), CurrentEventData.IsDuel ? 1 - after.Share(0.5, 1) : 0);
    }

    /// <summary>The word strikes the middle, stands there, and sinks under the cards.</summary>
    void ShowBanner(double time)
    {
        var (strike, settled) = (time.Arrive(Impact, Impact + 0.18), time.Arrive(Settling, Settling + 0.35));
        var size = CurrentEventData.Type == MatchEventType.Goal ? 1.4 : 1.15;
        // For a goal the word shrinks from 2.6 to 1.4 as it strikes, and to 1 as it settles.
        Banner.Pose(0, -400 * (1 - settled), double.Lerp(size + 1.2 * (1 - strike), 1, settled), -5 * (1 - settled), strike);
        // The sign comes up half a second before the banner begins to leave. Max keeps its scale
        // above zero.
        Icon.Pose(scale: Math.Max(0.01, time.Land(Settling - 0.5, Settling - 0.15)), angle: CurrentEventData.IsDuel ? 0 : 8, opacity: time.Share(Settling - 0.5, Settling - 0.4));
    }
}
