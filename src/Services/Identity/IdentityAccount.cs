namespace Velmora.Services;

/// <param name="Email">Null for a guest.</param>
/// <param name="Revision">Rises with every change of what a device keeps of the account.</param>
internal sealed record IdentityAccount(long Id, string? Email, int Revision)
{
    public bool IsRegistered => Email is not null;
}
