/*
 * Ties a code to its reward and an end that may be absent.
 */
namespace Velmora.Server;

public sealed record PromoCode(string Code, Reward Gives, DateTimeOffset? Until);
