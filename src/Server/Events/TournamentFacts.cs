/*
 * Carries an amount of tournament points to whatever handles the fact.
 */
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Events;

sealed record TournamentPointsEarned(long Points) : Fact;
