using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Network.Accounts;

/// <summary>Lets developers give a test player an e-mail login, without knowing the former password.</summary>
sealed class EmailCheatFeature(Players players, EmailAccounts accounts) : Feature
{
    [Command(CommandCode.SetEmailCheat)]
    SetEmailCheatResponse SetEmail(Player sender, SetEmailCheatRequest request)
    {
        var player = request.PlayerId == 0 ? sender : players.Peek(request.PlayerId);
        if (player is null || player.Profile.Neighbour is not null)
            throw new Refused(StatusCode.InvalidPlayerId);
        if (Addresses.Normalize(request.Email) is not { } address || Passwords.Check(request.Password) != "Ok"
            || accounts.Check(address, player.Id) == "Is_In_Use")
            throw new Refused(StatusCode.InvalidData);

        accounts.Link(player.Id, address, Passwords.HashAtOnce(request.Password));
        return new();
    }
}
