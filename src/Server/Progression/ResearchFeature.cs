using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Progression;

/// <summary>Nothing can be researched yet.</summary>
sealed class ResearchFeature : Feature
{
    [Command(CommandCode.ResearchInfo)]
    ResearchInfoResponse List(Player player, ResearchInfoRequest request) => new();
}
