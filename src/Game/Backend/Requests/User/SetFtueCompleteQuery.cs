/*
 * Marks the tutorial as complete and answers with a string.
 */
namespace Velmora.Game.Backend;

public sealed class SetFtueCompleteQuery() : BackendQuery<string>("user.completeFtue", "mutation User { user { completeFtue } }");
