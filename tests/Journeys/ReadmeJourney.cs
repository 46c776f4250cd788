/*
 * Plays one signed-in club through home, a duel, a pack opening and the album, and joins the four
 * pictures into a single JPEG strip. The club is dressed up in SignInWithStars first, because all
 * later screens show it. Each step returns the path of its picture and leaves the game where the
 * next can begin, so the steps can't be reordered freely. SideBySide then scales and joins the
 * files in the order given.
 */
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using SkiaSharp;
using Velmora.Server.Matches.Engine;

namespace Velmora.Tests;

/// <summary>Plays to the four screens with which the README opens. With VELMORA_README=1 their strip replaces the one in docs.</summary>
public class ReadmeJourney
{
    /// <summary>
    /// Size of one picture in the strip and the space between two, in pixels, and the limit for the
    /// whole file in bytes.
    /// </summary>
    const int Width = 405, Height = 720, Gap = 8, MostBytes = 400_000;

    [AvaloniaFact]
    public async Task Readme_pictures()
    {
        await using var player = Journey.Start(motion: true);
        await SignInWithStars(player);

        // The elements are awaited one after another from left to right, which is the order of
        // play and also the order in the strip.
        string[] pictures = [await Home(player), await Duel(player), await Pack(player), await Album(player)];

        var strip = SideBySide(pictures);
        Assert.InRange(strip.Length, 1, MostBytes);
        var folder = Environment.GetEnvironmentVariable("VELMORA_README") == "1" ? Folders.Docs : Folders.Shots;
        await File.WriteAllBytesAsync(Path.Combine(folder, "screens.jpg"), strip);
    }

    static async Task SignInWithStars(Journey player)
    {
        await player.SignInWithKnownEleven(club =>
        {
            // Footballers that the club doesn't own, best first, so that the search below finds
            // the strongest one allowed.
            var free = KnownEleven.Footballers.Where(one => club.Cards.All(card => card.Footballer != one.Id)).OrderByDescending(one => one.Overall).ToList();
            // ToList copies the eleven first, since writing to club.Cards while walking through
            // that same list would break the loop.
            foreach (var (index, card) in club.Cards.Take(11).ToList().Index())
            {
                var area = KnownEleven.Footballers.Single(one => one.Id == card.Footballer).Area;
                // The limit depends on the area: a striker may have up to 99, a winger up to 86,
                // anybody else up to 78. So a free winger of 87 is passed over for the next best.
                // First throws if nobody fits.
                var star = free.First(one => one.Area == area && one.Overall <= area switch { "ST" => 99, "LW" or "RW" => 86, _ => 78 });
                // Without this, two cards of the same area could become the same footballer.
                free.Remove(star);
                club.Cards[index] = card with { Footballer = star.Id };
            }
            (club.Wallet["COINS"], club.Supporters) = (12_450, 130);
        });
        await player.While(player.Go(EGameState.Squad));
    }

    static async Task<string> Home(Journey player)
    {
        await player.While(player.Go(EGameState.MainMenu));
        await player.SeeHome();
        return await Look(player, "home", after: 1.5);
    }

    static async Task<string> Duel(Journey player)
    {
        // Has to be arranged before the match starts, so that a goal chance is sure to come up in
        // the first half.
        player.Arrange([new(MomentKind.Goal)], []);
        await player.StartMatch();
        await player.HurryTo(EGameState.FirstHalf);
        await player.See("Chance to score", seconds: 60);
        var picture = await Look(player, "duel", after: 2.15);
        // The picture is taken in the middle of the duel; the match is played to its end so that
        // the pack can be opened next.
        await player.FinishMatch();
        return picture;
    }

    static async Task<string> Pack(Journey player)
    {
        // The result of the claim is dropped and not awaited, because the pack has to be opened by
        // the next line while the claim is under way.
        _ = player.Get<RewardsService>().ClaimReward(await player.Win("SHOP_REWARDS", "", ("CARD_PACK", "card_pack_legendary")), Showing.Bought);
        await player.OpenPack();
        var picture = await Look(player, "pack");
        await player.Keys(Key.Escape);
        await player.Pass(1);
        return picture;
    }

    static async Task<string> Album(Journey player)
    {
        await player.While(player.Go(EGameState.Collection));
        await player.See("Velmora album");
        return await Look(player, "album");
    }

    static async Task<string> Look(Journey player, string name, double after = 4)
    {
        await player.Pass(after);
        return player.Picture(name, large: true);
    }

    static byte[] SideBySide(string[] files)
    {
        // A gap follows each picture except the last: four pictures give 4 * 413 - 8 = 1644
        // pixels.
        using var strip = SKSurface.Create(new SKImageInfo(files.Length * (Width + Gap) - Gap, Height));
        strip.Canvas.Clear(SKColors.Black);
        foreach (var (index, file) in files.Index())
        {
            using var picture = SKImage.FromEncodedData(file);
            // Each picture is drawn into the same 405 by 720 frame whatever its own size, starting
            // at 0, 413, 826 and 1239.
            strip.Canvas.DrawImage(picture, SKRect.Create(index * (Width + Gap), 0, Width, Height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        }
        using var whole = strip.Snapshot();
        using var encoded = whole.Encode(SKEncodedImageFormat.Jpeg, 90);
        // ToArray copies the bytes out before the using declarations release the image they came
        // from.
        return encoded.ToArray();
    }
}
