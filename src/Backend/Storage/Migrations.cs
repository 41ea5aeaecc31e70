namespace Climbrace.Backend.Storage;

/// <summary>The schema, as the scripts that build it. Never edit a released script: add another.</summary>
internal static class Migrations
{
    /// <summary>
    /// The index of a script is the version it upgrades from: Scripts[0] builds version 1 from an
    /// empty file, and the seven entries lead to version 7. New scripts therefore go at the end;
    /// inserting, removing or reordering one would make existing databases skip a script or run the
    /// wrong one. Later scripts also build on earlier ones, as when is_bot is created by the first
    /// and dropped by the sixth.
    /// </summary>
    internal static readonly string[] Scripts =
    [
        """
        CREATE TABLE account (
            number INTEGER PRIMARY KEY,
            nickname TEXT NOT NULL,
            is_bot INTEGER NOT NULL DEFAULT 0,
            last_login TEXT,
            gold INTEGER NOT NULL DEFAULT 0 CHECK (gold >= 0),
            diamonds INTEGER NOT NULL DEFAULT 0 CHECK (diamonds >= 0),
            paid_diamonds INTEGER NOT NULL DEFAULT 0 CHECK (paid_diamonds >= 0),
            craft_points INTEGER NOT NULL DEFAULT 0 CHECK (craft_points >= 0),
            progress TEXT NOT NULL DEFAULT '{}'
        ) STRICT;

        CREATE TABLE member (
            id INTEGER PRIMARY KEY,
            country TEXT NOT NULL,
            created TEXT NOT NULL,
            facebook_user TEXT UNIQUE,
            account INTEGER UNIQUE REFERENCES account
        ) STRICT;

        CREATE TABLE device (
            udid_hash BLOB NOT NULL,
            member INTEGER NOT NULL REFERENCES member,
            conflict INTEGER REFERENCES member,
            PRIMARY KEY (udid_hash, member)
        ) STRICT, WITHOUT ROWID;

        CREATE TABLE session (
            member INTEGER PRIMARY KEY REFERENCES member,
            token_hash BLOB NOT NULL,
            cookie_hash BLOB NOT NULL,
            udid_hash BLOB NOT NULL,
            sequence INTEGER NOT NULL,
            last_used TEXT NOT NULL
        ) STRICT;

        CREATE TABLE receipt (
            member INTEGER NOT NULL REFERENCES session ON DELETE CASCADE,
            digest BLOB NOT NULL,
            is_lost INTEGER NOT NULL DEFAULT 0,
            reply TEXT NOT NULL,
            PRIMARY KEY (member, digest)
        ) STRICT, WITHOUT ROWID;

        CREATE TABLE race (
            id INTEGER PRIMARY KEY,
            mode INTEGER NOT NULL,
            map INTEGER NOT NULL,
            seed INTEGER NOT NULL,
            stake INTEGER NOT NULL,
            state TEXT NOT NULL DEFAULT 'open' CHECK (state IN ('open', 'settled', 'void')),
            result TEXT
        ) STRICT;
        CREATE INDEX open_race ON race (state) WHERE state = 'open';

        CREATE TABLE seat (
            race INTEGER NOT NULL REFERENCES race,
            account INTEGER NOT NULL REFERENCES account,
            ticket_hash BLOB,
            gold_change INTEGER NOT NULL DEFAULT 0, -- the net win or loss that the result awards
            PRIMARY KEY (race, account)
        ) STRICT;

        CREATE TABLE ledger (
            account INTEGER NOT NULL REFERENCES account,
            time TEXT NOT NULL,
            currency TEXT NOT NULL,
            amount INTEGER NOT NULL,
            reason TEXT NOT NULL,
            race INTEGER REFERENCES race
        ) STRICT;
        CREATE UNIQUE INDEX ledger_race ON ledger (race, account, reason, currency) WHERE race IS NOT NULL;
        CREATE TRIGGER ledger_update BEFORE UPDATE ON ledger BEGIN SELECT RAISE(ABORT, 'append-only'); END;
        CREATE TRIGGER ledger_delete BEFORE DELETE ON ledger BEGIN SELECT RAISE(ABORT, 'append-only'); END;

        CREATE TABLE friendship (
            owner INTEGER NOT NULL REFERENCES account,
            other INTEGER NOT NULL REFERENCES account,
            is_accepted INTEGER NOT NULL, -- 0 while the other's request waits for the owner's answer
            since TEXT NOT NULL,
            PRIMARY KEY (owner, other)
        ) STRICT;

        CREATE TABLE coupon_use (
            code TEXT NOT NULL,
            account INTEGER NOT NULL REFERENCES account,
            coupon_group TEXT,
            PRIMARY KEY (code, account)
        ) STRICT;
        """,
        "CREATE INDEX seat_ticket ON seat (ticket_hash) WHERE ticket_hash IS NOT NULL;",

        // A device starts with a guest, so a linked member that is its only one was that guest.
        """
        ALTER TABLE device ADD COLUMN is_guest INTEGER NOT NULL DEFAULT 0; -- opened by the device's guest login
        UPDATE device SET is_guest = 1
        WHERE member IN (SELECT id FROM member WHERE facebook_user IS NULL)
            OR 1 = (SELECT COUNT(*) FROM device AS other WHERE other.udid_hash = device.udid_hash);
        """,
        """
        -- The owner's results in friend matches against the other.
        ALTER TABLE friendship ADD COLUMN wins INTEGER NOT NULL DEFAULT 0;
        ALTER TABLE friendship ADD COLUMN losses INTEGER NOT NULL DEFAULT 0;
        ALTER TABLE friendship ADD COLUMN draws INTEGER NOT NULL DEFAULT 0;
        """,

        // Without these, logging out, linking an account, deleting one and redeeming a coupon read whole tables.
        """
        CREATE INDEX session_cookie ON session (cookie_hash);
        CREATE INDEX device_member ON device (member);
        CREATE INDEX device_conflict ON device (conflict) WHERE conflict IS NOT NULL;
        CREATE INDEX friendship_other ON friendship (other);
        CREATE INDEX coupon_use_group ON coupon_use (coupon_group, account) WHERE coupon_group IS NOT NULL;
        """,
        "ALTER TABLE account DROP COLUMN is_bot;", // a bot is recognised by its id
        """
        ALTER TABLE race ADD COLUMN ended TEXT; -- null if the race is open, or ended before this column existed
        CREATE INDEX stored_result ON race (ended) WHERE result IS NOT NULL;
        """,
    ];

    /// <summary>Only reads, so that a database that this version cannot use stays as it is.</summary>
    public static void CheckVersion(Store store)
    {
        long version = VersionOf(store);
        // Equality passes, since such a database is up to date: with seven scripts, 7 is accepted
        // and 8 is refused. Older code cannot know what a later script changed.
        if (version > Scripts.Length)
            throw new InvalidDataException(
                $"its version {version} is newer than this program's ({Scripts.Length}); start the newer game");
        // A new file has version 0 and an empty schema, so it passes. Tables at version 0 cannot
        // come from Apply, which commits the first tables together with version 1, so they mark a
        // foreign file that the scripts must not touch.
        if (version <= 0 && store.Exists("SELECT 1 FROM sqlite_schema"))
            throw new InvalidDataException("it belongs to another program");
    }

    /// <summary>
    /// Expects CheckVersion to have passed. On a current database the loop body does not run, so
    /// calling this at each start costs one read.
    /// </summary>
    public static void Apply(Store store)
    {
        for (long version = VersionOf(store); version < Scripts.Length; version++)
            store.Transaction(() => store.ExecuteScript($"{Scripts[version]}\nPRAGMA user_version = {version + 1}"));
    }

    /// <summary>
    /// SQLite keeps this number for the application and starts it at 0, so a new file needs no
    /// special case.
    /// </summary>
    private static long VersionOf(Store store) => store.QueryNumber("PRAGMA user_version") ?? 0;
}
