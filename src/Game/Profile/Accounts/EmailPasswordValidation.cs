/*
 * Provides the shared form for registering, logging in and returning after a sign-out. While the
 * player types, LocalError checks the input without the server and decides whether the submit
 * button is available. A press hands the trimmed texts to a CredentialSubmission, which talks to
 * the server, closes the dialog on success or returns an error key that is shown at the button.
 * When the form is enabled, except for a return, it asks for the link status and adapts: it fills
 * in the linked address, and registering turns into changing the login. Disabling it empties the
 * fields.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Network.Environments;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile.Accounts;

/// <summary>
/// The form for address and password. It registers them for this island, or logs in with them; whatever goes wrong is
/// said at its button, and it stays open.
/// </summary>
sealed class EmailPasswordValidation : Column
{
    /// <summary>Stands in for the password of a linked address, which the game never keeps.</summary>
    static readonly string Mask = new('*', CredentialRules.MinPasswordLength);

    readonly PostValidationAction action;
    readonly Localizer explanation = new() { Style = TextStyles.Soft, Margin = new(21, 0), MinHeight = 72 };

    /// <summary>In somebody else's world: who will know what is typed.</summary>
    readonly Localizer host = new() { Style = TextStyles.Soft, Margin = new(21, 0), Active = false };

    readonly TextField email = new()
    {
        Limit = CredentialRules.MaxEmailLength, Hint = new Localizer("account.address"),
    };

    readonly TextField password = PasswordField("account.password");

    /// <summary>Only where the island has a login already: the server replaces none without its password.</summary>
    readonly TextField currentPassword = PasswordField("account.currentPassword");

    readonly Localizer submitText = new();
    readonly Button submit = new() { Colors = Palette.Orange, MinWidth = 300 };
    readonly Spinner loading = new(66) { Active = false, AlignX = Align.End, AlignY = Align.Center };
    /// <summary>
    /// Stays empty unless the server reports a linked address. Registration passes it on as the
    /// current address, where empty means that there is no login to replace.
    /// </summary>
    string linkedEmail = "";
    /// <summary>
    /// True while the password field holds Mask and not something that the player typed.
    /// </summary>
    bool areInitialTextsSet;

    public EmailPasswordValidation(PostValidationAction action)
    {
        this.action = action;
        var isRegistration = action == PostValidationAction.Register;
        explanation.Shows = LocalizerParams.CreateText(action switch
        {
            PostValidationAction.Register => "account.register.text",
            PostValidationAction.Login => "account.login.text",
            _ => "account.signedOut.text",
        });
        // Stays hidden until the link status shows that there is a login to replace.
        currentPassword.Active = false;
        submitText.Shows = LocalizerParams.CreateText(isRegistration ? "account.register" : "account.login");
        submit.Label = submitText;
        submit.ActionAsync = OnValidInputButtonPressedAsync;
        // LocalError is worked out at the press, so the text names the first problem that is left.
        // While loading it can be null, and Say then shows nothing.
        submit.Refused = () => Say(LocalError);
        // The address has a handler of its own, because editing it must also remove the mask from
        // the password.
        email.Changed = _ => OnEmailChanged();
        password.Changed = currentPassword.Changed = _ => UpdateButtonVisibility();
        // Submitting from any field goes through the button, so the same checks apply as for a
        // press.
        email.SubmittedAsync = password.SubmittedAsync = currentPassword.SubmittedAsync = _ => submit.PressAsync();

        var forgot = new ForgotPasswordButton { Label = new Localizer("account.forgot"), Active = !isRegistration };
        var buttons = new Row { Gather = Align.Center, Spacing = 24, Children = [forgot, submit] };
        Spacing = 18;
        Children = [explanation, host, email, password, currentPassword, new UiNode { Children = [buttons, loading] }];
    }

    /// <summary>A device that was signed out returns.</summary>
    public enum PostValidationAction { Register, Login, Return }

    /// <summary>
    /// Reports the first problem from top to bottom. The mask needs its own test before
    /// CheckPassword: its eight asterisks are just long enough to pass as a password. The current
    /// password only has to be filled in, as whether it is right is for the server to say.
    /// </summary>
    string? LocalError => CredentialRules.CheckEmail(GetTrimmedInput(email))
        ?? (areInitialTextsSet && password.Text == Mask ? "account.error.typePassword" : null)
        ?? CredentialRules.CheckPassword(GetTrimmedInput(password))
        ?? (currentPassword.Active && GetTrimmedInput(currentPassword) == "" ? "account.error.typeCurrent" : null);

    protected override void OnCreated()
    {
        // The host line shows only on a server that isn't the game's own, and names it by the
        // authority of its address.
        var server = Get<IServerEnvironmentService>().Server;
        host.Active = !server.IsOwn;
        host.Shows = LocalizerParams.CreateText(
            "account.host", LocalizerParams.CreateUnlocalizedPlainText(server.Uri.Authority));
    }

    protected override void OnEnabled()
    {
        UpdateButtonVisibility();
        // On a return both fields stay empty for the player to fill in.
        if (action != PostValidationAction.Return) InBackground(SetInitialInputTextsAsync);
    }

    /// <summary>
    /// Passwords don't stay in a form that is out of use, and enabling it again starts from empty
    /// fields.
    /// </summary>
    protected override void OnDisabled() => ResetInputTexts();

    protected override void OnStarted() => email.ActivateInputField();

    /// <summary>Its limit lies above the longest password, so that a longer one is refused instead of cut.</summary>
    static TextField PasswordField(string hintKey) => new()
    {
        IsPassword = true, Limit = 2 * CredentialRules.MaxPasswordLength, Hint = new Localizer(hintKey),
        Tools = [new TogglePasswordInputButton()],
    };

    static string GetTrimmedInput(TextField field) => field.Text.Trim();

    async Task SetInitialInputTextsAsync()
    {
        var status = await Get<IAuthService>().GetAccountLinkStatusAsync();
        // The form may have been disabled during the request; filling it now would undo the reset.
        if (!IsEnabled || status.ToLinkState(AuthType.Email) != AuthLinkState.Linked) return;

        linkedEmail = status.GetAccountId(AuthType.Email);
        // The player may have begun typing while the status was on its way, and that input must
        // not be overwritten.
        var isUntouched = email.Text == "" && password.Text == "";
        if (isUntouched) email.SetTextWithoutNotify(linkedEmail);
        if (action == PostValidationAction.Register)
        {
            explanation.Shows = LocalizerParams.CreateText("account.register.change");
            submitText.Shows = LocalizerParams.CreateText("account.change");
            // From here on LocalError demands the current password too, which is why the button is
            // updated at the end.
            currentPassword.Active = true;
        }
        else if (isUntouched)
        {
            // Set without notice, and the flag after it, so the mask isn't taken for typing. It
            // shows that a password exists, but can't be submitted.
            password.SetTextWithoutNotify(Mask);
            areInitialTextsSet = true;
        }

        UpdateButtonVisibility();
    }

    void ResetInputTexts()
    {
        // Without notice, so that clearing one field doesn't start the change handlers halfway
        // through the reset.
        foreach (var field in (TextField[])[email, password, currentPassword]) field.SetTextWithoutNotify("");
        areInitialTextsSet = false;
    }

    void OnEmailChanged()
    {
        // The mask belonged to the linked address. For another one the password has to be typed,
        // but a password that the player typed is left alone.
        if (areInitialTextsSet) password.SetTextWithoutNotify("");
        areInitialTextsSet = false;
        UpdateButtonVisibility();
    }

    /// <summary>
    /// Loading counts as well as the input, which keeps a second submission from starting while one
    /// is running.
    /// </summary>
    void UpdateButtonVisibility() => submit.IsAvailable = !loading.Active && LocalError is null;

    void SetLoadingStatus(bool isLoading)
    {
        // Has to be set before UpdateButtonVisibility, which reads it.
        loading.Active = isLoading;
        Interactable = !isLoading;
        UpdateButtonVisibility();
    }

    async Task OnValidInputButtonPressedAsync()
    {
        // The texts are read now, before anything is awaited, so the submission works with what
        // was there at the press.
        var submission = new CredentialSubmission(
            Get<IAuthService>(), Get<IUiStackingService>(), FindAbove<View>()!,
            GetTrimmedInput(email), GetTrimmedInput(password));
        // Null if no field has the focus, as after a click on the button. It is remembered so that
        // the focus can return there after an error.
        var typedIn = Array.Find([email, password, currentPassword], field => field.HasFocus);
        typedIn?.DeactivateInputField();
        SetLoadingStatus(true);
        string? error;
        try
        {
            error = await (action switch
            {
                PostValidationAction.Register =>
                    submission.HandleRegistrationAsync(linkedEmail, GetTrimmedInput(currentPassword)),
                PostValidationAction.Login => submission.HandleLoginAsync(),
                _ => submission.HandleReturnAsync(),
            });
        }
        finally
        {
            // Runs after an exception too, or the form would stay locked. A destroyed form is left
            // alone.
            if (!IsDestroyed) SetLoadingStatus(false);
        }

        // Null means that the submission has dealt with the dialog itself, so there is nothing
        // left to say.
        if (error is null || IsDestroyed) return;
        Say(error);
        typedIn?.ActivateInputField();
    }

    void Say(string? key)
    {
        if (key is not null) Get<IFloatingTextService>().ShowText(submit, LocalizerParams.CreateText(key));
    }
}
