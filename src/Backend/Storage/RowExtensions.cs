/*
 * Adds column reads to the SQLite row reader; the OrNull variants test for NULL first, because the
 * reader's plain getters throw on it.
 */
using Microsoft.Data.Sqlite;

namespace Climbrace.Backend.Storage;

internal static class RowExtensions
{
    extension(SqliteDataReader row)
    {
        public string? GetStringOrNull(int column) => row.IsDBNull(column) ? null : row.GetString(column);

        /// <summary>Times are stored in UTC, without a zone designator.</summary>
        public DateTime GetUtc(int column) => DateTime.SpecifyKind(row.GetDateTime(column), DateTimeKind.Utc);

        public DateTime? GetUtcOrNull(int column) => row.IsDBNull(column) ? null : row.GetUtc(column);
    }
}
