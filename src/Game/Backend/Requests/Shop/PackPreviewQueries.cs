/*
 * Finds a pack by its name, and previews the contents of a pack or of a special offer by id. Both
 * previews select ShopSelection.Preview and are read as GetPackPreview, so a change to either
 * affects both.
 */
namespace Velmora.Game.Backend;

public sealed class GetPackFromNameQuery(string packName) : BackendQuery<GetPackFromNameResponse>(
    "shop.getPackFromName", "query Shop($packName:String!) { shop { getPackFromName(packName: $packName) { id name machineName } } }", new { packName });

public sealed record GetPackFromNameResponse(string Id, string Name, string MachineName);

public sealed class GetPackPreviewQuery(string packId) : BackendQuery<GetPackPreview>(
    "shop.getPackPreview",
    $$"""query Shop($input:GetPackPreviewInput!) { shop { getPackPreview(input: $input) { {{ShopSelection.Preview}} } } }""",
    new { input = new { packId } })
{
    // The request names a pack and nothing of the player.
    public override bool IsPersonal => false;
}

public sealed class GetSpecialOfferPreviewQuery(string specialOfferId) : BackendQuery<GetPackPreview>(
    "shop.getSpecialOfferPreview",
    $$"""query Shop($input:GetSpecialOfferPreviewInput!) { shop { getSpecialOfferPreview(input: $input) { {{ShopSelection.Preview}} } } }""",
    new { input = new { specialOfferId } })
{
    // As with a pack's preview, only the offer's id is sent.
    public override bool IsPersonal => false;
}
