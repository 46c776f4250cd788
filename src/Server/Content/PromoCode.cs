/*
 * Ties a code to its one reward and an optional moment.
 */
namespace Velmora.Server.Content;

public sealed record PromoCode(string Code, Reward Gives, DateTimeOffset? Until);
