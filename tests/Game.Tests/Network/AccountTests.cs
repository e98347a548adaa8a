/*
 * Tests the account services of a running game against a test server: linking an address, checking
 * a password, changing players and storing tokens. The constructor first gives the server a second
 * player, Bob, for the tests to collide with or change to. Calls go through Finish, which has the
 * island see a task through to its result. After a change of account the tests wait for PlayerId
 * to change and then for the connection, since both follow later than the answer.
 */
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Network.Environments;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Services;

namespace Kestrel.Tidewood.Game.Tests.Network;

public sealed class AccountTests : IDisposable
{
    const AuthType Email = AuthType.Email;
    const string Ada = "ada@example.org", Bob = "bob@example.org", Password = "a long secret";

    readonly TestIsland island = new();
    readonly IAuthService accounts;

    /// <summary>
    /// Bob is made with bare web calls rather than through the auth service, so the island's own
    /// player and token stay as they were. The device call creates him and returns a token, and
    /// that token is needed to link his address.
    /// </summary>
    public AccountTests()
    {
        accounts = island.Get<IAuthService>();
        var web = island.Get<RestClient>();
        var server = island.Wire.Address;
        const string Computer = "Bob's own computer";
        var bob = Finish(web.PostAsync($"{server}authenticate/device", new AuthRequestData(Computer)));
        var token = bob.Read<AuthResponseData>()!.Jwt;
        Finish(web.PostAsync($"{server}link/email", new AuthRequestData(Bob, Password, Device: Computer), token));
    }

    /// <summary>
    /// Read anew at every use, because a change of account replaces the player while a test runs.
    /// </summary>
    long PlayerId => island.Get<ILoginService>().PlayerId.Current;

    /// <summary>
    /// The address goes from unlinked to linked, and the services have to agree on it: one event,
    /// the saved mark, the link status and both lookups, by address and by device, which must lead
    /// to the same player.
    /// </summary>
    [Fact]
    public void An_address_that_is_linked_counts_as_saved()
    {
        var links = new List<AccountLinkStatusChangedEvent>();
        island.Events.AddListener<AccountLinkStatusChangedEvent>(links.Add);
        Assert.Equal(AuthLinkState.None, Finish(accounts.GetAccountLinkStatusAsync()).ToLinkState(Email));
        Assert.False(Finish(accounts.VerifyEmailAsync(Ada)));

        Assert.True(Finish(accounts.LinkAccountAsync(Email, Ada, Password)));
        Assert.Equal([new(Email, AuthLinkState.Linked, Ada)], links);
        Assert.True(island.Get<IRemoteKeyValueStorageService>().Get(RemoteKeys.HasManuallySavedAccountKey));
        Assert.Equal(Ada, Finish(accounts.GetAccountLinkStatusAsync()).GetAccountId(Email));
        Assert.True(Finish(accounts.VerifyEmailAsync(Ada)));
        Assert.Equal(PlayerId, Finish(accounts.LookUpAccountAsync(Email, Ada, Password))?.Player?.PlayerId);
        Assert.Equal(PlayerId, Finish(accounts.LookUpAccountAsync(AuthType.DeviceId))?.Player?.PlayerId);
    }

    [Fact]
    public void Whoever_changes_the_password_stays_signed_in()
    {
        var player = PlayerId;
        Assert.True(Finish(accounts.LinkAccountAsync(Email, Ada, Password)));
        Assert.True(Finish(accounts.LinkAccountAsync(Email, Ada, "another secret", Password)));
        Assert.Equal(player, PlayerId);
    }

    [Fact]
    public void What_the_server_refuses_or_says_in_new_words_is_no_success()
    {
        var token = accounts.CurrentAuthToken;
        Assert.Equal(EmailValidStatus.Is_In_Use, Finish(accounts.CheckEmailValidStatusAsync(Bob)));
        Assert.Equal(PasswordValidStatus.Too_Short, Finish(accounts.CheckPasswordValidStatusAsync("secret")));
        // The substitute is as long as the original, nine characters, so the length the answer
        // announces still holds. The game does not know the word and has to read it as Unknown
        // instead of failing.
        island.Wire.Say("Too_Funny", of: "Too_Short");
        Assert.Equal(PasswordValidStatus.Unknown, Finish(accounts.CheckPasswordValidStatusAsync("secret")));

        Assert.False(Finish(accounts.LinkAccountAsync(Email, Bob, "a wrong secret")));
        var lookup = Finish(accounts.LookUpAccountAsync(Email, Bob, "a wrong secret"));
        Assert.Equal(LookupStatus.Password_Is_Wrong, lookup?.LookupStatus);
        Assert.False(Finish(accounts.ChangeAccountAsync(Email, Bob, "a wrong secret")));
        // This time the password is right, but an empty success turns into a refusal of equal
        // length. The change must then fail as a whole and leave the current token in place.
        island.Wire.Say("403 No\r\nContent-Length: 0", of: "200 OK\r\nContent-Length: 0");
        Assert.False(Finish(accounts.ChangeAccountAsync(Email, Bob, Password)));
        Assert.Equal(token, accounts.CurrentAuthToken);
    }

    /// <summary>
    /// The first player counts as left only once Bob has taken over, and restoring them empties the
    /// list again, so the way back leaves nobody behind.
    /// </summary>
    [Fact]
    public void Players_change_to_another_account_and_back()
    {
        var first = PlayerId;
        Assert.Empty(Finish(accounts.GetLeftPlayersAsync()));
        Assert.True(Finish(accounts.ChangeAccountAsync(Email, Bob, Password)));
        island.Player.Until(() => PlayerId != first, what: "Bob");
        island.Connect();

        var left = Assert.Single(Finish(accounts.GetLeftPlayersAsync()));
        Assert.Equal(first, left.PlayerId);
        Assert.True(Finish(accounts.RestoreLeftPlayerAsync(left)));
        island.Player.Until(() => PlayerId == first, what: "the first player");
        island.Connect();
        Assert.Empty(Finish(accounts.GetLeftPlayersAsync()));
    }

    [Fact]
    public void What_a_player_has_begun_is_not_done_in_anothers_name()
    {
        var first = PlayerId;
        var values = island.Get<IRemoteKeyValueStorageService>();
        // With the wire cut, the value set next is still unsent when the account changes. If it
        // were kept for the next login, Bob would have seen a quest book that only the first
        // player opened.
        island.Wire.Cut();
        values.Set(RemoteKeys.QuestBookSeenKey, true);
        Assert.True(Finish(accounts.ChangeAccountAsync(Email, Bob, Password)));
        island.Player.Until(() => PlayerId != first, what: "Bob");
        island.Connect();
        Assert.False(values.Get(RemoteKeys.QuestBookSeenKey));
    }

    [Fact]
    public void A_bare_token_of_the_first_version_still_signs_in()
    {
        var token = accounts.CurrentAuthToken;
        var secrets = island.Options.Secrets;
        accounts.ExpireCurrentAuthToken();
        secrets["AUTH_TOKENS_SAVE_KEY_127.0.0.1"] = token.Token;
        // Had the game missed the bare token, it would sign in by device, and this changed device
        // id would make it a new player. The comparison at the end would then fail.
        secrets["FakeDeviceId"] = "a device that would be a new player";
        // The cut forces a new login, and Ask returns only when an answer has come through it.
        island.Wire.Cut();
        island.Ask(new SetKeyValueRequest());
        Assert.Equal((token, token.PlayerId), (accounts.CurrentAuthToken, PlayerId));
    }

    /// <summary>
    /// Saving a device token for player 7 replaces that player's old token of type 1, keeps their
    /// mail token of type 4 and drops the token of player 8. Of three stored tokens and one new
    /// one, two remain, the new one first. The stored text is plain at the start, so the store has
    /// to read that as well.
    /// </summary>
    [Fact]
    public void The_store_keeps_one_token_of_each_type_of_the_newest_player_and_encrypts_them()
    {
        var secrets = island.Options.Secrets;
        var keys = island.Get<ISaveKeyService>();
        secrets[keys.AuthTokensSaveKey] = """
            {"Tokens":[{"_authType":4,"_token":"mail-of-7","_playerId":7,"_tokenExpirationTimeStamp":9},
            {"_authType":1,"_token":"old-of-7","_playerId":7},{"_authType":3,"_token":"apple-of-8","_playerId":8}]}
            """;
        var store = new AuthTokenStore(secrets, keys);
        store.SaveAccountToken(new(AuthType.DeviceId, "new-of-7", 7, 10));
        Assert.Equal([new(AuthType.DeviceId, "new-of-7", 7, 10), new(Email, "mail-of-7", 7, 9)], store.Read());
        Assert.DoesNotContain("new-of-7", secrets[keys.AuthTokensSaveKey]);
    }

    public void Dispose() => island.Dispose();

    T Finish<T>(Task<T> work) => island.Finish(work);
}
