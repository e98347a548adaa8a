using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>The commands that every connection starts with.</summary>
sealed class LoginFeature(DesignData design, Clock clock, AnswerStore answers) : Feature
{
    const int MaxLanguageLength = 3;

    [Command(CommandCode.Login)]
    LoginResponse Login(Player player, LoginRequest request)
    {
        if (player.Profile.IsBanned)
            throw new Refused(StatusCode.DisconnectBanned, new LoginResponse { PlayerId = player.Id });
        player.Profile.LastLogin = clock.Now;
        player.Profile.Language = request.Language.Length <= MaxLanguageLength ? request.Language : "";
        if (player.Profile.Country == "" && design.Countries.Any(country => country.Name == request.Country))
            player.Profile.Country = request.Country;
        answers.Prune(player);
        return new() { PlayerId = player.Id, AbTestName = "default" };
    }

    [Command(CommandCode.ServerTime)]
    ServerTimeResponse GetTime(Player player, ServerTimeRequest request) =>
        new() { SecondsSinceEpochMillis = clock.Milliseconds };
}
