/*
 * Tests when Apple sign-in may ask silently and when it has to show the sheet. A fake phone
 * records the ways it was asked and names the way in the token it returns, so a test can tell
 * which path the service took. Services made by NewRun share the same secrets and phone, which is
 * how a second run finds what the first has stored.
 */
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Network.Environments;

namespace Kestrel.Tidewood.Game.Tests.Network;

public sealed class AppleSignInTests
{
    readonly Secrets secrets = new("");
    readonly Phone phone = new();

    /// <summary>
    /// In the first run nothing is stored, so the sheet appears. Afterwards the quick way comes
    /// first: Failed goes on to the sheet and ends with its token, while Canceled stops there,
    /// since the player has said no. In the last row the quick way yields a token, but the
    /// Transferred state voids it.
    /// </summary>
    [Theory]
    [InlineData("", "Authorized", "quick", "quick token")]
    [InlineData("Canceled", "Authorized", "quick", "")]
    [InlineData("Failed", "Authorized", "quick sheet", "sheet token")]
    [InlineData("", "Transferred", "quick", "")]
    public async Task The_next_run_needs_the_sheet_only_if_the_system_fails(
        string failure, string state, string asked, string token)
    {
        Assert.Equal("sheet token", await NewRun().GetIdentityTokenAsync());
        Assert.DoesNotContain("token", secrets[new SimpleSaveKeyService().AppleIdData]);

        // The first run has left "sheet" in the list, which would otherwise count as part of the
        // second.
        phone.Asked.Clear();
        phone.QuickFailure = failure == "" ? null : new(Enum.Parse<AppleAuthorizationError>(failure));
        phone.State = Enum.Parse<AppleCredentialState>(state);
        Assert.Equal(token, await NewRun().GetIdentityTokenAsync());
        Assert.Equal(asked, string.Join(' ', phone.Asked));
    }

    /// <summary>
    /// The same service is asked twice. Without the revocation the second call would try the quick
    /// way first.
    /// </summary>
    [Fact]
    public async Task A_revoked_Apple_ID_is_forgotten()
    {
        var service = NewRun();
        await service.GetIdentityTokenAsync();
        phone.Revoke();
        await service.GetIdentityTokenAsync();
        Assert.Equal(["sheet", "sheet"], phone.Asked);
    }

    AppleSignInService NewRun() => new(phone, secrets, new SimpleSaveKeyService());

    sealed class Phone : IAppleIdProvider
    {
        public event Action? CredentialsRevoked;

        public bool IsSupported => true;
        public List<string> Asked { get; } = [];
        public AppleSignInException? QuickFailure { get; set; }
        public AppleCredentialState State { get; set; } = AppleCredentialState.Authorized;

        public void Revoke() => CredentialsRevoked?.Invoke();

        public Task<AppleIdData?> SignInAsync() => AnswerAsync("sheet", null);

        public Task<AppleIdData?> QuickSignInAsync() => AnswerAsync("quick", QuickFailure);

        public Task<AppleCredentialState> GetCredentialStateAsync(string appleUserId) => Task.FromResult(State);

        Task<AppleIdData?> AnswerAsync(string way, Exception? failure)
        {
            Asked.Add(way);
            return failure is null
                ? Task.FromResult<AppleIdData?>(new("user", $"{way} token"))
                : Task.FromException<AppleIdData?>(failure);
        }
    }
}
