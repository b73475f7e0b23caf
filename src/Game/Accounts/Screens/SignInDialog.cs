/*
 * Collects a name and passphrase, checks them locally and sends them through
 * SocialSdk.Authenticate. A token is made the current sign-in by SocialSdk.Accept, and the result
 * goes to the request's OnAnswer; a refusal keeps the dialog open with the faulty field selected.
 * Success and leaving both end in Answer, which closes the dialog before it reports.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Asks for name and passphrase, to sign in or to create an account. It stays open until that succeeds or the player leaves.
/// </summary>
public sealed class SignInDialog : StateView
{
    private const int ShortestPassphrase = 8;

    public TabBar tabs = null!;
    public UiInput playerName = null!;
    public UiInput passphrase = null!;
    public UiInput repeated = null!;
    public UiText note = null!;
    public UiText problem = null!;
    public UiText submitLabel = null!;
    public Node submit = null!;
    public Node busy = null!;

    private SignInRequest? _request;

    private bool IsNew => tabs.Index == 1;

    public override void OnSet(object? data)
    {
        // Other data leaves the request null; the dialog still works, but grants no permissions
        // and answers nobody.
        _request = data as SignInRequest;
        OnTabChanged();
    }

    public override void OnAfterShow()
    {
        // Leaves the focus alone if a passphrase field already has it, as after OnTabChanged with
        // a name filled in.
        if (!passphrase.IsFocused && !repeated.IsFocused) playerName.Focus();
    }

    [Bindable]
    public void OnTabChanged()
    {
        repeated.Node.Active = IsNew;
        problem.Node.Active = false;
        submitLabel.SetKey(IsNew ? "account.create" : "200");
        note.SetKey(SocialSdk.SharedServer == null ? "account.own_server" : IsNew ? "account.advice" : "account.shared_server",
            SocialSdk.SharedServer);
        (playerName.Text.Length == 0 ? playerName : passphrase).Focus();
    }

    /// <summary>
    /// Stops at the first problem, from the top field down. An empty passphrase field just gets the
    /// focus, while wrong content gets a message. The name is trimmed, so " A " counts as one
    /// character and is refused; the passphrase is taken as typed, and 7 characters fail where 8
    /// pass, also when signing in.
    /// </summary>
    [Bindable]
    public void OnSubmit()
    {
        if (busy.Active) return;
        var name = playerName.Text.Trim();
        if (name.Length < 2) Refuse("account.bad_name", playerName);
        else if (IsNew && BadWordFilterService.IsContainsBadWords(name)) Refuse("account.bad_name", playerName);
        else if (passphrase.Text.Length == 0) passphrase.Focus();
        else if (passphrase.Text.Length < ShortestPassphrase) Refuse("account.bad_passphrase", passphrase);
        else if (IsNew && repeated.Text.Length == 0) repeated.Focus();
        else if (IsNew && repeated.Text != passphrase.Text) Refuse("account.not_repeated", repeated);
        else Send(name);
    }

    /// <summary>
    /// Any way of closing from outside counts as cancelling, so the requester still gets its
    /// answer.
    /// </summary>
    public override void Close() => Answer(new SocialResult(Cancelled: true));

    private void Send(string name)
    {
        problem.Node.Active = false;
        ShowBusy(true);
        SocialSdk.Authenticate(name, passphrase.Text, IsNew, (token, reason) =>
        {
            if (!IsOpen)
            {
                // The player has given up, so the server must not take this device for signed in.
                if (token != null) SocialSdk.End(token);
                return;
            }

            ShowBusy(false);
            // Reasons the player can act on have a text of their own and point to the field
            // concerned. Anything else, such as a failed connection, is shown as the server being
            // unavailable.
            if (token != null) Answer(SocialSdk.Accept(token, _request?.Permissions ?? []));
            else if (reason is "bad_name" or "name_taken") Refuse("account." + reason, playerName);
            else if (reason is "bad_passphrase" or "wrong_passphrase" or "too_many_attempts") Refuse("account." + reason, passphrase);
            else Refuse("account.no_server", passphrase);
        });
    }

    /// <summary>
    /// The busy node is also the flag that makes OnSubmit ignore a second press while a request is
    /// under way.
    /// </summary>
    private void ShowBusy(bool isBusy)
    {
        busy.Active = isBusy;
        submit.Active = !isBusy;
    }

    private void Refuse(string key, UiInput field)
    {
        problem.Node.Active = true;
        problem.SetKey(key);
        field.Focus();
        // Selects the whole text, so typing replaces the refused entry.
        field.Selection = (0, field.Text.Length);
    }

    private void Answer(SocialResult result)
    {
        // Ensures a single answer: once closed, later calls end here. The base method is needed
        // because this class's Close calls Answer, and closing first lets the receiver open
        // another popup.
        if (!IsOpen) return;
        base.Close();
        _request?.OnAnswer(result);
    }
}
