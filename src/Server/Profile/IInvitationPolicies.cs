using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Profile;

interface IInvitationPolicies
{
    /// <summary>Whether a guild may invite the player, as somebody else finds it.</summary>
    PlayerJoinPolicyType PolicyOf(Player player, Player asker);
}
