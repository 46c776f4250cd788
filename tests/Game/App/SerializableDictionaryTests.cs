/*
 * Checks that SerializableDictionary reads three spellings of its two lists from JSON, writes only
 * one, and refuses lists that do not pair up.
 */
using Newtonsoft.Json;

namespace Velmora.Tests;

public class SerializableDictionaryTests
{
    /// <summary>
    /// A value without a key is dropped without complaint.
    /// </summary>
    [Theory]
    [InlineData("""{"_keys":[1,2],"_values":["a","b"]}""")]
    [InlineData("""{"m_Keys":[1,2],"m_Values":["a","b"]}""")]
    [InlineData("""{"keys":[1,2],"values":["a","b","surplus"]}""")]
    public void Every_stored_form_is_read_and_the_present_one_written(string stored)
    {
        var table = Read(stored);

        Assert.Equal("b", table[2]);
        Assert.Equal("""{"_keys":[1,2],"_values":["a","b"]}""", JsonConvert.SerializeObject(table));
    }

    /// <summary>
    /// A key that comes twice or has no value is an error. GetBaseException looks through any
    /// exception that the JSON reader wraps around it.
    /// </summary>
    [Theory]
    [InlineData("""{"_keys":[1,2,1],"_values":["a","b","c"]}""")]
    [InlineData("""{"_keys":[1,2,3],"_values":["a","b"]}""")]
    public void Lists_that_make_no_table_are_refused(string stored) => Assert.IsAssignableFrom<ArgumentException>(Record.Exception(() => Read(stored))?.GetBaseException());

    static SerializableDictionary<int, string> Read(string stored) => JsonConvert.DeserializeObject<SerializableDictionary<int, string>>(stored)!;
}
