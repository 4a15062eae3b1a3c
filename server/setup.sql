-- Sets up the database that Murmelvale's players share: saves and the team rank. Run it as superuser
-- in a database of its own. Running it again brings an older one up to date and keeps all data.
--
-- Players reach it through a gateway alone, which asks the functions of the schema murmelvale; each
-- of them first finds the caller's account by its secret. The gateway's role, murmelvale_game, has no
-- right on any table.
BEGIN;
SET LOCAL client_min_messages = warning;

DO $$ BEGIN
    CREATE ROLE murmelvale_game LOGIN;
EXCEPTION WHEN duplicate_object THEN NULL;
END $$;
-- The gateway logs in by its system user. A password that players were given once is worth nothing.
ALTER ROLE murmelvale_game PASSWORD NULL CONNECTION LIMIT 20;
ALTER ROLE murmelvale_game SET statement_timeout = '5s';
ALTER ROLE murmelvale_game SET idle_in_transaction_session_timeout = '5s';
-- No log holds what players send: of a request that fails, one line tells why.
ALTER ROLE murmelvale_game SET log_error_verbosity = 'terse';
ALTER ROLE murmelvale_game SET log_min_error_statement = 'panic';
REVOKE CREATE ON SCHEMA public FROM PUBLIC;

CREATE SCHEMA IF NOT EXISTS murmelvale;  -- what the gateway may call: functions, nothing else
CREATE SCHEMA IF NOT EXISTS kept;        -- what only the operator may touch

CREATE TABLE IF NOT EXISTS kept.accounts (
    id          text PRIMARY KEY,
    secret_hash bytea NOT NULL UNIQUE
);
ALTER TABLE kept.accounts ADD COLUMN IF NOT EXISTS made timestamptz NOT NULL DEFAULT now();
-- From where it was made, as kept.caller_address tells it; '' where that is not known or was forgotten.
ALTER TABLE kept.accounts ADD COLUMN IF NOT EXISTS address text NOT NULL DEFAULT '';

CREATE TABLE IF NOT EXISTS kept.documents (
    path    text PRIMARY KEY,
    account text NOT NULL REFERENCES kept.accounts ON DELETE CASCADE,
    fields  text NOT NULL  -- JSON
);
CREATE INDEX IF NOT EXISTS documents_by_account ON kept.documents (account);

-- One row for each player of the team rank. `event` is "activity/wc26", or a developer's copy of it.
CREATE TABLE IF NOT EXISTS kept.players (
    event        text NOT NULL,
    name         text NOT NULL,
    account      text NOT NULL REFERENCES kept.accounts ON DELETE CASCADE,
    team         integer CHECK (team BETWEEN 0 AND 31),
    score        integer CHECK (score >= 0),
    points_given integer NOT NULL DEFAULT 0,      -- to the team; never more than the score
    is_counted   boolean NOT NULL DEFAULT false   -- in the team's population
);
CREATE INDEX IF NOT EXISTS players_by_account ON kept.players (account);
-- Each account has names of its own, so nobody can take another's, or find out that it exists.
ALTER TABLE kept.players DROP CONSTRAINT IF EXISTS players_pkey, ADD PRIMARY KEY (event, account, name);

CREATE TABLE IF NOT EXISTS kept.teams (
    event      text NOT NULL,
    team       integer NOT NULL CHECK (team BETWEEN 0 AND 31),
    score      bigint NOT NULL DEFAULT 0,
    population integer NOT NULL DEFAULT 0,
    PRIMARY KEY (event, team)
);

-- What the operator announces: country_codes, reward and final_result.
CREATE TABLE IF NOT EXISTS kept.announcements (
    event text NOT NULL,
    name  text NOT NULL CHECK (name IN ('country_codes', 'reward', 'final_result')),
    value jsonb NOT NULL,
    PRIMARY KEY (event, name),
    -- With any other number of codes, games take the teams for unknown and invite nobody.
    CONSTRAINT names_32_teams CHECK (name <> 'country_codes' OR jsonb_array_length(value) = 32)
);

-- All functions are made anew, so that none of an older version stays.
DO $$
DECLARE
    old regprocedure;
BEGIN
    FOR old IN SELECT oid FROM pg_proc
               WHERE pronamespace IN ('kept'::regnamespace, 'murmelvale'::regnamespace) LOOP
        EXECUTE format('DROP FUNCTION %s', old);
    END LOOP;
END $$;

-- ---- Helpers

CREATE FUNCTION kept.refuse(why text) RETURNS void LANGUAGE plpgsql AS $$
BEGIN
    RAISE insufficient_privilege USING MESSAGE = 'refused: ' || why;
END $$;

-- The caller's address, which the gateway hands on from the web server; of IPv6 the network of a home,
-- as in nginx.conf. '' where there is none, and after the team rank's end: it is kept for its judge.
CREATE FUNCTION kept.caller_address() RETURNS text LANGUAGE sql AS $$
    SELECT CASE
        WHEN EXISTS (SELECT FROM kept.announcements WHERE name = 'final_result') THEN ''
        WHEN told LIKE '%:%' THEN network(set_masklen(told::inet, 56))::text
        ELSE coalesce(told, '')
    END
    FROM current_setting('murmelvale.player', true) AS told
$$;

-- The account of a secret; a new secret makes a new account. Its id comes from the secret, so that a
-- device finds its account again after the server has lost it. An account that is older than the column
-- `address` gets the first one from which it is used.
CREATE FUNCTION kept.account_of(secret text) RETURNS text LANGUAGE plpgsql AS $$
DECLARE
    hash bytea := sha256(convert_to(secret, 'UTF8'));
    caller_address text := kept.caller_address();
BEGIN
    IF coalesce(length(secret), 0) < 32 THEN PERFORM kept.refuse('the secret is too short'); END IF;
    INSERT INTO kept.accounts (id, secret_hash, address)
    VALUES (left(encode(sha256(hash), 'hex'), 32), hash, caller_address)
    ON CONFLICT DO NOTHING;
    UPDATE kept.accounts SET address = caller_address
    WHERE secret_hash = hash AND address = '' AND caller_address <> '';
    RETURN (SELECT id FROM kept.accounts WHERE secret_hash = hash);
END $$;

-- An account has one document, its save.
CREATE FUNCTION kept.document_owner(secret text, path text) RETURNS text LANGUAGE plpgsql AS $$
DECLARE
    caller text := kept.account_of(secret);
BEGIN
    IF path IS DISTINCT FROM 'AllUsers/' || caller THEN
        PERFORM kept.refuse('this document is not yours');
    END IF;
    RETURN caller;
END $$;

-- "debug/3/activity/wc26/rank/7" is the event "debug/3/activity/wc26" and the steps {rank, 7}.
CREATE FUNCTION kept.split(path text, OUT event text, OUT steps text[]) LANGUAGE plpgsql AS $$
DECLARE
    parts text[] := regexp_match(path, '^((?:debug/[1-9]/)?activity/wc26)/([\w/-]{1,120})$');
BEGIN
    IF parts IS NULL THEN PERFORM kept.refuse('there is no such path'); END IF;
    event := parts[1];
    steps := string_to_array(parts[2], '/');
END $$;

CREATE FUNCTION kept.is_player_value(steps text[]) RETURNS boolean LANGUAGE sql AS $$
    SELECT cardinality(steps) = 3 AND steps[1] = 'users' AND steps[3] IN ('score', 'group')
$$;

-- The scores ("rank") or the populations of all 32 teams.
CREATE FUNCTION kept.team_list(of_event text, list text) RETURNS jsonb LANGUAGE sql AS $$
    SELECT jsonb_agg(coalesce(CASE list WHEN 'rank' THEN score ELSE population END, 0) ORDER BY id)
    FROM generate_series(0, 31) AS id LEFT JOIN kept.teams ON event = of_event AND team = id
$$;

-- ---- For the operator

-- Announces the teams' codes ("country_codes") or the pool of energy ("reward"), also anew.
CREATE FUNCTION kept.announce(what text, new_value jsonb) RETURNS void LANGUAGE plpgsql AS $$
BEGIN
    IF what = 'final_result' THEN PERFORM kept.refuse('kept.end_team_rank announces the result'); END IF;
    INSERT INTO kept.announcements VALUES ('activity/wc26', what, new_value)
    ON CONFLICT (event, name) DO UPDATE SET value = new_value;
END $$;

-- Makes the teams' sums anew, after players were deleted.
CREATE FUNCTION kept.recount_teams() RETURNS void LANGUAGE plpgsql AS $$
BEGIN
    LOCK TABLE kept.players, kept.teams IN SHARE ROW EXCLUSIVE MODE;
    DELETE FROM kept.teams;
    INSERT INTO kept.teams
    SELECT event, team, sum(points_given), count(*) FILTER (WHERE is_counted)
    FROM kept.players WHERE team IS NOT NULL GROUP BY event, team;
END $$;

-- Accounts that were made from the same address and give to the same team: the largest crowds first. The
-- accounts that are older than the column `made` share one moment, and count once.
CREATE FUNCTION kept.crowds()
RETURNS TABLE (team integer, address text, accounts bigint, points bigint) LANGUAGE sql AS $$
    SELECT team, address, count(DISTINCT made), sum(points_given)
    FROM kept.players JOIN kept.accounts ON id = account
    WHERE event = 'activity/wc26' AND points_given > 0 AND address <> ''
    GROUP BY team, address ORDER BY 3 DESC, 4 DESC LIMIT 20
$$;

-- Ends the team rank with the standings of this moment; both rewards are amounts of energy. Every
-- game keeps the first result that it hears, so there is no second one. The players' addresses are
-- forgotten.
CREATE FUNCTION kept.end_team_rank(reward_each integer, reward_total integer) RETURNS void
LANGUAGE plpgsql AS $$
BEGIN
    IF (reward_each BETWEEN 0 AND 10000 AND reward_total >= 0) IS NOT TRUE THEN
        PERFORM kept.refuse('games pay 0 to 10000 energy to each winner');
    END IF;
    INSERT INTO kept.announcements VALUES ('activity/wc26', 'final_result', jsonb_build_object(
        'finalResultIsVaild', 1, 'rewardSingle', reward_each, 'rewardTotal', reward_total,
        'populationList', kept.team_list('activity/wc26', 'population'),
        'savedScoreList', kept.team_list('activity/wc26', 'rank')));
    UPDATE kept.accounts SET address = '' WHERE address <> '';
END $$;

-- ---- For the game; server/operations names each one that the gateway lets through

CREATE FUNCTION murmelvale.sign_in(secret text) RETURNS text LANGUAGE sql SECURITY DEFINER AS $$
    SELECT kept.account_of(secret)
$$;

CREATE FUNCTION murmelvale.read_document(secret text, at_path text) RETURNS text
LANGUAGE plpgsql SECURITY DEFINER AS $$
BEGIN
    PERFORM kept.document_owner(secret, at_path);
    RETURN (SELECT fields FROM kept.documents WHERE path = at_path);
END $$;

-- Replaces the document if its member `stamp` still has the expected value, '' where there is none;
-- false when another device has written meanwhile. Without a `stamp` it is replaced in any case.
CREATE FUNCTION murmelvale.write_document(
    secret text, at_path text, new_fields text, stamp text, expected text
) RETURNS boolean LANGUAGE plpgsql SECURITY DEFINER AS $$
DECLARE
    largest CONSTANT integer := 2 * 1024 * 1024;
    caller text := kept.document_owner(secret, at_path);
BEGIN
    IF octet_length(new_fields) > largest THEN PERFORM kept.refuse('the save is too large'); END IF;
    IF json_typeof(new_fields::json) <> 'object' THEN PERFORM kept.refuse('this is no save'); END IF;
    PERFORM FROM kept.accounts WHERE id = caller FOR UPDATE;  -- its devices write one after another
    IF stamp IS NOT NULL AND expected IS DISTINCT FROM
        coalesce((SELECT fields::json ->> stamp FROM kept.documents WHERE path = at_path), '') THEN
        RETURN false;
    END IF;
    INSERT INTO kept.documents VALUES (at_path, caller, new_fields)
    ON CONFLICT (path) DO UPDATE SET fields = new_fields;
    RETURN true;
END $$;

CREATE FUNCTION murmelvale.delete_document(secret text, at_path text) RETURNS void
LANGUAGE plpgsql SECURITY DEFINER AS $$
BEGIN
    PERFORM kept.document_owner(secret, at_path);
    DELETE FROM kept.documents WHERE path = at_path;
END $$;

-- A team list, an announcement, or a value of the caller's own player; null when there is none.
CREATE FUNCTION murmelvale.read_value(secret text, path text) RETURNS jsonb
LANGUAGE plpgsql SECURITY DEFINER AS $$
DECLARE
    caller text := kept.account_of(secret);
    place record := kept.split(path);
BEGIN
    IF place.steps[1] IN ('rank', 'population') THEN
        RETURN kept.team_list(place.event, place.steps[1]) #> place.steps[2:];
    ELSIF place.steps[1] <> 'users' THEN
        RETURN (SELECT value #> place.steps[2:] FROM kept.announcements
                WHERE event = place.event AND name = place.steps[1]);
    ELSIF NOT kept.is_player_value(place.steps) THEN
        PERFORM kept.refuse('only the score and the team of a player can be read');
    END IF;
    RETURN (SELECT to_jsonb(CASE place.steps[3] WHEN 'score' THEN score ELSE team END)
            FROM kept.players
            WHERE event = place.event AND account = caller AND name = place.steps[2]);
END $$;

-- Adds to the score or the population of the caller's own team: at most 9000 points at once and
-- never more than the player's score, and each player is counted once. A player whose choice this
-- server does not know (it lost it, or the save came from elsewhere) joins the team by that.
CREATE FUNCTION murmelvale.add_to_team(secret text, path text, amount integer) RETURNS void
LANGUAGE plpgsql SECURITY DEFINER AS $$
DECLARE
    caller text := kept.account_of(secret);
    place record := kept.split(path);
    points integer := CASE WHEN place.steps[1] = 'rank' THEN amount ELSE 0 END;
    people integer := CASE WHEN place.steps[1] = 'population' THEN amount ELSE 0 END;
    player kept.players;
BEGIN
    IF cardinality(place.steps) <> 2 OR place.steps[1] NOT IN ('rank', 'population') OR
       place.steps[2] !~ '^([12]?[0-9]|3[01])$' OR
       amount IS NULL OR points NOT BETWEEN 0 AND 9000 OR people NOT IN (0, 1) THEN
        PERFORM kept.refuse('this cannot be added');
    END IF;
    SELECT * INTO player FROM kept.players
    WHERE event = place.event AND account = caller AND coalesce(team::text, place.steps[2]) = place.steps[2]
      AND points <= coalesce(score, 0) - points_given
    ORDER BY is_counted LIMIT 1 FOR UPDATE;
    IF NOT FOUND THEN PERFORM kept.refuse('this is not your team, or not your score'); END IF;
    IF player.is_counted THEN people := 0; END IF;  -- asked again after an answer that was lost

    UPDATE kept.players SET team = place.steps[2]::integer, points_given = points_given + points,
        is_counted = is_counted OR people = 1
    WHERE event = player.event AND account = caller AND name = player.name;
    INSERT INTO kept.teams AS sums VALUES (player.event, place.steps[2]::integer, points, people)
    ON CONFLICT (event, team) DO UPDATE SET score = sums.score + points, population = sums.population + people;
END $$;

-- Sets the score or the team of the caller's own player, if it still is `expected`; false when it
-- is not. A score never falls, so that a cheat cannot hide it, and a team is chosen once.
-- `amount` is added at `sum_path` in the same step, so that a team never misses what its player's
-- score already holds.
CREATE FUNCTION murmelvale.swap_value(
    secret text, path text, expected integer, wanted integer, sum_path text, amount integer
) RETURNS boolean LANGUAGE plpgsql SECURITY DEFINER AS $$
DECLARE
    most_players CONSTANT integer := 10;  -- a player who begins anew gets a new name
    caller text := kept.account_of(secret);
    place record := kept.split(path);
    player kept.players;
BEGIN
    IF NOT kept.is_player_value(place.steps) OR wanted IS NULL THEN
        PERFORM kept.refuse('only the score and the team of a player can be set');
    END IF;
    INSERT INTO kept.players (event, name, account) VALUES (place.event, place.steps[2], caller)
    ON CONFLICT DO NOTHING;
    SELECT * INTO player FROM kept.players
    WHERE event = place.event AND account = caller AND name = place.steps[2] FOR UPDATE;
    IF (SELECT count(*) FROM kept.players WHERE account = caller AND event = place.event) > most_players THEN
        PERFORM kept.refuse('this account has too many players');
    END IF;

    IF place.steps[3] = 'score' THEN
        IF player.score IS DISTINCT FROM expected THEN RETURN false; END IF;
        IF wanted < coalesce(player.score, 0) THEN PERFORM kept.refuse('a score never falls'); END IF;
        player.score := wanted;
    ELSE
        IF player.team IS DISTINCT FROM expected THEN RETURN false; END IF;
        IF wanted NOT BETWEEN 0 AND 31 THEN PERFORM kept.refuse('there is no such team'); END IF;
        IF player.team <> wanted THEN PERFORM kept.refuse('a team is chosen once'); END IF;
        player.team := wanted;
    END IF;
    UPDATE kept.players SET score = player.score, team = player.team
    WHERE event = player.event AND account = caller AND name = player.name;
    IF sum_path IS NOT NULL THEN PERFORM murmelvale.add_to_team(secret, sum_path, amount); END IF;
    RETURN true;
END $$;

-- Whatever functions others make, these find the ones that are meant.
DO $$
DECLARE
    each regprocedure;
BEGIN
    FOR each IN SELECT oid FROM pg_proc
                WHERE pronamespace IN ('kept'::regnamespace, 'murmelvale'::regnamespace) LOOP
        EXECUTE format('ALTER FUNCTION %s SET search_path = pg_catalog, pg_temp', each);
    END LOOP;
END $$;

REVOKE ALL ON ALL FUNCTIONS IN SCHEMA kept, murmelvale FROM PUBLIC;
GRANT USAGE ON SCHEMA murmelvale TO murmelvale_game;
GRANT EXECUTE ON ALL FUNCTIONS IN SCHEMA murmelvale TO murmelvale_game;

COMMIT;
