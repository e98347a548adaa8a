using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Kestrel.Tidewood.Server.Network.Accounts;

/// <summary>
/// Signs in by e-mail address and password. All refusals have the same text and take the same time, and how many tries
/// there are depends on who tries what, so that nothing reveals which addresses exist.
/// </summary>
sealed class EmailLogin(
    Turns turns, Players players, Tokens tokens, LoginAttempts attempts, EmailAccounts accounts, Passwords passwords,
    Devices devices, WhoIsWho whoIsWho, Sessions sessions) : Feature
{
    public override void MapRoutes(IEndpointRouteBuilder routes)
    {
        routes.MapPost("/authenticate/email", SignIn);
        routes.MapPost("/authenticate/email/verify", RequestVerification);
        routes.MapPost("/lookup/email", LookUp);
        routes.MapPost("/link/email", Link);
        routes.MapGet("/link/status", DescribeLinks);
        routes.MapPost("/link/status/email", CheckAddress);
        routes.MapPost("/link/status/password", CheckPassword);
    }

    async Task SignIn(HttpContext context)
    {
        var token = await Identify(context, account => tokens.Issue(account.Player))
            ?? throw new Refused(StatusCode.InvalidPlayerId);
        await context.Response.WriteAsJsonAsync(new(token), AccountJson.Default.TokenAnswer);
    }

    async Task LookUp(HttpContext context)
    {
        LookupAnswer answer;
        try
        {
            answer = await Identify(context, account => LookupAnswer.Of(players[account.Player]))
                ?? new("Password_Is_Wrong");
        }
        catch (BadHttpRequestException problem) when (problem.StatusCode == StatusCodes.Status429TooManyRequests)
        {
            answer = new("Too_Many_Tries");
        }
        await context.Response.WriteAsJsonAsync(answer, AccountJson.Default.LookupAnswer);
    }

    async Task<T?> Identify<T>(HttpContext context, Func<EmailAccount, T> grant) where T : class
    {
        var caller = Caller.Of(context, await tokens.Read(context));
        var request = await context.Read(AccountJson.Default.Credentials);
        return await Identify(caller, Addresses.Normalize(request.Id) ?? "", request.Password, grant);
    }

    /// <summary>A try beyond the limits costs no hashing, whether or not the address exists.</summary>
    /// <param name="grant">Runs in the turn that finds the password to be still the right one.</param>
    /// <exception cref="BadHttpRequestException">There were too many tries.</exception>
    async Task<T?> Identify<T>(Caller caller, string address, string password, Func<EmailAccount, T> grant)
        where T : class
    {
        var (mayTry, account) = await turns.Take(() =>
        {
            var known = accounts.Find(address);
            return (attempts.TakeGuess(caller, address, known?.Player), known);
        });
        if (!mayTry)
            throw new BadHttpRequestException("Too many tries.", StatusCodes.Status429TooManyRequests);
        try
        {
            if (!await passwords.Verify(caller, password, account?.Password))
                return null;
        }
        catch (BadHttpRequestException) // The server is busy, and nobody has looked at the password.
        {
            await turns.Take(() => attempts.GiveBack(caller, address, account?.Player));
            throw;
        }
        return await turns.Take(() =>
        {
            attempts.Succeed(caller, address, account?.Player);
            return account is not null && accounts.Find(address) == account ? grant(account) : null;
        });
    }

    Task<EmailAccount?> Prove(Caller caller, string address, string password) =>
        Identify(caller, address, password, account => account);

    /// <summary>
    /// A new login ends all earlier tokens, and signs other devices out. A token may be stolen, so it takes the
    /// password of the login that there is, or else one of the player's devices. Another player's login moves over for
    /// whoever knows its password.
    /// </summary>
    async Task Link(HttpContext context)
    {
        await tokens.Require(context);
        var (id, password, currentPassword, device, _) = await context.Read(AccountJson.Default.Credentials);
        if (Addresses.Normalize(id) is not { } address || Passwords.Check(password) != "Ok")
            throw new Refused(StatusCode.InvalidData);
        var hashedDevice = devices.HashOf(device);
        var (player, former) = await turns.Take(() =>
        {
            var player = tokens.PlayerOf(context);
            var former = accounts.AddressOf(player);
            // Who keeps their address asks nothing about others'.
            return (address == former || attempts.TakeCheck(Caller.Of(context, player)))
                && (former is not null || whoIsWho.IslandOf(hashedDevice) == player)
                ? (player, former)
                : throw new Refused(StatusCode.InvalidData);
        });
        var caller = Caller.Of(context, player);
        if (former is not null && (await Prove(caller, former, currentPassword))?.Player != player)
            throw new Refused(StatusCode.InvalidData);
        var holder = await turns.Take(() => OtherHolder(address, player));
        if (holder is not null && await Prove(caller, address, password) != holder)
            throw new Refused(StatusCode.InvalidData);
        var hash = await passwords.Hash(caller, password);
        await turns.Take(() =>
        {
            context.RequestAborted.ThrowIfCancellationRequested(); // Who has given up may have said that it failed.
            // Hashing takes its time: the token may have ended, and either login may have changed meanwhile.
            if (tokens.PlayerOf(context) != player
                || accounts.AddressOf(player) != former || OtherHolder(address, player) != holder)
                throw new Refused(StatusCode.InvalidData);
            if (holder is not null)
            {
                // Otherwise nothing could lead back to the other island.
                if (whoIsWho.IslandOf(hashedDevice) != player)
                    throw new Refused(StatusCode.InvalidData);
                accounts.Unlink(holder.Player);
                whoIsWho.ShowWay(hashedDevice, holder.Player);
                players[holder.Player].Report(new LoginLost());
                sessions.Close(holder.Player, "login moved");
            }
            accounts.Link(player, address, hash);
            whoIsWho.SignOutOthers(player, hashedDevice);
            sessions.Close(player, "login changed");
        });
    }

    EmailAccount? OtherHolder(string address, long player) =>
        accounts.Find(address) is { } account && account.Player != player ? account : null;

    async Task DescribeLinks(HttpContext context)
    {
        await tokens.Require(context);
        var address = await turns.Take(() => accounts.AddressOf(tokens.PlayerOf(context)));
        await context.Response.WriteAsJsonAsync(
            new(new(address is null ? "None" : "Linked", "None", address ?? "")), AccountJson.Default.LinkStatusAnswer);
    }

    async Task CheckAddress(HttpContext context)
    {
        await tokens.Require(context);
        var address = Addresses.Normalize((await context.Read(AccountJson.Default.EmailCheck)).Email);
        var status = await turns.Take(() =>
        {
            var player = tokens.PlayerOf(context);
            return attempts.TakeCheck(Caller.Of(context, player)) ? accounts.Check(address, player) : "Too_Many_Tries";
        });
        await context.Response.WriteAsJsonAsync(new(status), AccountJson.Default.StatusAnswer);
    }

    async Task CheckPassword(HttpContext context)
    {
        await tokens.Require(context);
        var check = await context.Read(AccountJson.Default.PasswordCheck);
        await context.Response.WriteAsJsonAsync(new(Passwords.Check(check.Password)), AccountJson.Default.StatusAnswer);
    }

    async Task RequestVerification(HttpContext context)
    {
        await tokens.Require(context);
        using var body = new StreamReader(context.Request.Body);
        var address = Addresses.Normalize(await body.ReadToEndAsync());
        await turns.Take(() =>
        {
            var player = tokens.PlayerOf(context);
            if (address is null || accounts.AddressOf(player) != address)
                throw new Refused(StatusCode.InvalidData);
            accounts.RequestVerification(player);
        });
    }
}
