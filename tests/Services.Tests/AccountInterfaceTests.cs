/*
 * Checks the order and completeness of the wire types that AccountInterface publishes: a walk
 * through Types.All collects the types seen so far, and each FixedDict or Array used by a type,
 * property or method must be among them.
 */
using Velmora.GameData;

namespace Velmora.Services.Tests;

public class AccountInterfaceTests
{
    [Fact]
    public void Types_are_published_before_they_are_used()
    {
        var known = new HashSet<WireType>();
        foreach (var type in AccountInterface.Types.All)
        {
            foreach (var part in type.Fields.Select(field => field.Type).Append(type.Item).OfType<WireType>())
            {
                Assert.True(IsKnown(part), $"{type} uses {part} before it is published");
            }

            Assert.True(known.Add(type));
        }

        var used = AccountInterface.Properties.Select(property => property.Type)
            .Concat(AccountInterface.ClientMethods.Concat(AccountInterface.BaseMethods)
                .SelectMany(method => method.Arguments).Select(argument => argument.Type));
        Assert.All(used, type => Assert.True(IsKnown(type), $"{type} is not published"));

        // Reads known as it stands at the moment of the call, so inside the loop only types
        // earlier in the list count.
        bool IsKnown(WireType type) => type.Kind is not (WireKind.FixedDict or WireKind.Array) || known.Contains(type);
    }
}
