using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Network.Accounts;

/// <summary>The player can now come in with this address, or once it is confirmed.</summary>
public sealed record AccountLinkStatusChangedEvent(AuthLinkState AuthLinkState, string AccountId) : IGameEvent;

/// <summary>Lets players come in on other machines, too: with an address and a password. What fails says so in its result.</summary>
public interface IAccountService
{
    Task<LinkStatus> GetAccountLinkStatusAsync();

    Task<EmailValidStatus> CheckEmailValidStatusAsync(string email);

    Task<PasswordValidStatus> CheckPasswordValidStatusAsync(string password);

    /// <summary>Makes this the address and password of who plays now.</summary>
    Task<bool> LinkAccountAsync(string email, string password);

    /// <summary>Has the server write to the address, to see whether it is the player's.</summary>
    Task<bool> VerifyEmailAsync(string email);

    /// <summary>Whom an address and a password belong to; nobody if they are wrong.</summary>
    Task<LookupResponse?> LookUpAccountAsync(string email, string password);

    /// <summary>Comes in as the player whom these belong to, from now on also by this device alone.</summary>
    Task<bool> ChangeAccountAsync(string email, string password);

    /// <summary>Who played on this device before it changed accounts, and has no address to come in with.</summary>
    Task<IReadOnlyList<PlayerSummary>> GetLeftPlayersAsync();

    /// <summary>Comes in as one of them.</summary>
    Task<bool> BringBackAsync(PlayerSummary player);
}
