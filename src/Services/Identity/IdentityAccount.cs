namespace Velmora.Services;

/// <param name="Email">Null for a guest.</param>
internal sealed record IdentityAccount(long Id, string? Email)
{
    public bool IsRegistered => Email is not null;
}
