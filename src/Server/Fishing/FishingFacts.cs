using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Fishing;

sealed record FishCaught(FishableType Fish, int Weight) : Fact;

sealed record FishSold(FishableType Fish, int Weight) : Fact;
