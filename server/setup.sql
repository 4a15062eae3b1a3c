-- Sets up the database that Murmelvale's players share: saves and the team rank. Run it as the
-- owner of an empty database; running it again changes no data.
--
-- The game's role has no right on any table. It may call the functions of the schema murmelvale,
-- each of which first finds the caller's account by its secret.
BEGIN;

DO $$ BEGIN
    CREATE ROLE murmelvale_game LOGIN;
EXCEPTION WHEN duplicate_object THEN NULL;
END $$;

CREATE SCHEMA IF NOT EXISTS murmelvale;  -- what the game may call
CREATE SCHEMA IF NOT EXISTS kept;        -- what only the operator may touch

CREATE TABLE IF NOT EXISTS kept.accounts (
    id          text PRIMARY KEY DEFAULT replace(gen_random_uuid()::text, '-', ''),
    secret_hash bytea NOT NULL UNIQUE
);

CREATE TABLE IF NOT EXISTS kept.documents (
    path    text PRIMARY KEY,
    account text NOT NULL REFERENCES kept.accounts ON DELETE CASCADE,
    fields  text NOT NULL CHECK (octet_length(fields) <= 8 * 1024 * 1024)
);

-- One row for each player of the team rank. `event` is "activity/wc26", or a developer's copy of it.
CREATE TABLE IF NOT EXISTS kept.players (
    event        text NOT NULL,
    name         text NOT NULL,
    account      text NOT NULL REFERENCES kept.accounts ON DELETE CASCADE,
    team         integer CHECK (team BETWEEN 0 AND 31),
    score        integer CHECK (score >= 0),
    points_given integer NOT NULL DEFAULT 0,      -- to the team; never more than the score
    is_counted   boolean NOT NULL DEFAULT false,  -- in the team's population
    PRIMARY KEY (event, name)
);
CREATE INDEX IF NOT EXISTS players_by_account ON kept.players (account);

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

-- ---- Helpers

CREATE OR REPLACE FUNCTION kept.refuse(why text) RETURNS void LANGUAGE plpgsql AS $$
BEGIN
    RAISE insufficient_privilege USING MESSAGE = 'refused: ' || why;
END $$;

-- The account of a secret; a new secret makes a new account.
CREATE OR REPLACE FUNCTION kept.account_of(secret text) RETURNS text LANGUAGE plpgsql AS $$
DECLARE
    hash bytea := sha256(convert_to(secret, 'UTF8'));
BEGIN
    IF coalesce(length(secret), 0) < 32 THEN PERFORM kept.refuse('the secret is too short'); END IF;
    INSERT INTO kept.accounts (secret_hash) VALUES (hash) ON CONFLICT DO NOTHING;
    RETURN (SELECT id FROM kept.accounts WHERE secret_hash = hash);
END $$;

-- A document's path is a collection's name and the id of its owner.
CREATE OR REPLACE FUNCTION kept.document_owner(secret text, path text) RETURNS text
LANGUAGE plpgsql AS $$
DECLARE
    caller text := kept.account_of(secret);
BEGIN
    IF substring(path FROM '^\w{1,40}/(\w+)$') IS DISTINCT FROM caller THEN
        PERFORM kept.refuse('this document is not yours');
    END IF;
    RETURN caller;
END $$;

-- "debug/3/activity/wc26/rank/7" is the event "debug/3/activity/wc26" and the steps {rank, 7}.
CREATE OR REPLACE FUNCTION kept.split(path text, OUT event text, OUT steps text[])
LANGUAGE plpgsql AS $$
DECLARE
    parts text[] := regexp_match(path, '^((?:debug/[1-9]/)?activity/wc26)/([\w/-]{1,120})$');
BEGIN
    IF parts IS NULL THEN PERFORM kept.refuse('there is no such path'); END IF;
    event := parts[1];
    steps := string_to_array(parts[2], '/');
END $$;

CREATE OR REPLACE FUNCTION kept.is_player_value(steps text[]) RETURNS boolean LANGUAGE sql AS $$
    SELECT cardinality(steps) = 3 AND steps[1] = 'users' AND steps[3] IN ('score', 'group')
$$;

-- The scores ("rank") or the populations of all 32 teams.
CREATE OR REPLACE FUNCTION kept.team_list(of_event text, list text) RETURNS jsonb LANGUAGE sql AS $$
    SELECT jsonb_agg(coalesce(CASE list WHEN 'rank' THEN score ELSE population END, 0) ORDER BY id)
    FROM generate_series(0, 31) AS id LEFT JOIN kept.teams ON event = of_event AND team = id
$$;

-- ---- For the operator

-- Ends the team rank with the standings of this moment; both rewards are amounts of energy. Every
-- game keeps the first result that it hears, so there is no second one.
CREATE OR REPLACE FUNCTION kept.end_team_rank(reward_each integer, reward_total integer) RETURNS void
LANGUAGE plpgsql AS $$
BEGIN
    IF (reward_each BETWEEN 0 AND 10000 AND reward_total >= 0) IS NOT TRUE THEN
        PERFORM kept.refuse('games pay 0 to 10000 energy to each winner');
    END IF;
    INSERT INTO kept.announcements VALUES ('activity/wc26', 'final_result', jsonb_build_object(
        'finalResultIsVaild', 1, 'rewardSingle', reward_each, 'rewardTotal', reward_total,
        'populationList', kept.team_list('activity/wc26', 'population'),
        'savedScoreList', kept.team_list('activity/wc26', 'rank')));
END $$;

-- ---- For the game

CREATE OR REPLACE FUNCTION murmelvale.sign_in(secret text) RETURNS text
LANGUAGE sql SECURITY DEFINER SET search_path = pg_catalog, pg_temp AS $$
    SELECT kept.account_of(secret)
$$;

CREATE OR REPLACE FUNCTION murmelvale.read_document(secret text, at_path text) RETURNS text
LANGUAGE plpgsql SECURITY DEFINER SET search_path = pg_catalog, pg_temp AS $$
BEGIN
    PERFORM kept.document_owner(secret, at_path);
    RETURN (SELECT fields FROM kept.documents WHERE path = at_path);
END $$;

CREATE OR REPLACE FUNCTION murmelvale.write_document(secret text, at_path text, new_fields text)
RETURNS void LANGUAGE sql SECURITY DEFINER SET search_path = pg_catalog, pg_temp AS $$
    INSERT INTO kept.documents VALUES (at_path, kept.document_owner(secret, at_path), new_fields)
    ON CONFLICT (path) DO UPDATE SET fields = new_fields
$$;

CREATE OR REPLACE FUNCTION murmelvale.delete_document(secret text, at_path text) RETURNS void
LANGUAGE plpgsql SECURITY DEFINER SET search_path = pg_catalog, pg_temp AS $$
BEGIN
    PERFORM kept.document_owner(secret, at_path);
    DELETE FROM kept.documents WHERE path = at_path;
END $$;

-- A team list, an announcement, or a value of the caller's own player; null when there is none.
CREATE OR REPLACE FUNCTION murmelvale.read_value(secret text, path text) RETURNS jsonb
LANGUAGE plpgsql SECURITY DEFINER SET search_path = pg_catalog, pg_temp AS $$
DECLARE
    caller text := kept.account_of(secret);
    place record := kept.split(path);
    player kept.players;
BEGIN
    IF place.steps[1] IN ('rank', 'population') THEN
        RETURN kept.team_list(place.event, place.steps[1]) #> place.steps[2:];
    ELSIF place.steps[1] <> 'users' THEN
        RETURN (SELECT value #> place.steps[2:] FROM kept.announcements
                WHERE event = place.event AND name = place.steps[1]);
    END IF;
    SELECT * INTO player FROM kept.players WHERE event = place.event AND name = place.steps[2];
    IF NOT kept.is_player_value(place.steps) OR player.account <> caller THEN
        PERFORM kept.refuse('this player is not yours');
    END IF;
    RETURN to_jsonb(CASE place.steps[3] WHEN 'score' THEN player.score ELSE player.team END);
END $$;

-- Sets the score or the team of the caller's own player, if it still is `expected`; false when it
-- is not. The first to write to a player owns it, and a team is chosen once.
CREATE OR REPLACE FUNCTION murmelvale.swap_value(secret text, path text, expected integer, wanted integer)
RETURNS boolean LANGUAGE plpgsql SECURITY DEFINER SET search_path = pg_catalog, pg_temp AS $$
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
    SELECT * INTO player FROM kept.players WHERE event = place.event AND name = place.steps[2] FOR UPDATE;
    IF player.account <> caller THEN PERFORM kept.refuse('this player is not yours'); END IF;
    IF (SELECT count(*) FROM kept.players WHERE account = caller AND event = place.event) > most_players THEN
        PERFORM kept.refuse('this account has too many players');
    END IF;

    IF place.steps[3] = 'score' THEN
        IF player.score IS DISTINCT FROM expected THEN RETURN false; END IF;
        player.score := wanted;
    ELSE
        IF player.team IS DISTINCT FROM expected THEN RETURN false; END IF;
        IF player.team <> wanted THEN PERFORM kept.refuse('a team is chosen once'); END IF;
        player.team := wanted;
    END IF;
    UPDATE kept.players SET score = player.score, team = player.team
    WHERE event = player.event AND name = player.name;
    RETURN true;
END $$;

-- Adds to the score or the population of the caller's own team: at most 9000 points at once and
-- never more than the player's score, and each player is counted once.
CREATE OR REPLACE FUNCTION murmelvale.add_to_team(secret text, path text, amount integer) RETURNS void
LANGUAGE plpgsql SECURITY DEFINER SET search_path = pg_catalog, pg_temp AS $$
DECLARE
    caller text := kept.account_of(secret);
    place record := kept.split(path);
    points integer := CASE WHEN place.steps[1] = 'rank' THEN amount ELSE 0 END;
    people integer := CASE WHEN place.steps[1] = 'population' THEN amount ELSE 0 END;
    player kept.players;
BEGIN
    IF cardinality(place.steps) <> 2 OR place.steps[1] NOT IN ('rank', 'population') OR
       amount IS NULL OR points NOT BETWEEN 0 AND 9000 OR people NOT IN (0, 1) THEN
        PERFORM kept.refuse('this cannot be added');
    END IF;
    SELECT * INTO player FROM kept.players
    WHERE event = place.event AND account = caller AND team::text = place.steps[2]
      AND points <= coalesce(score, 0) - points_given
    ORDER BY is_counted LIMIT 1 FOR UPDATE;
    IF NOT FOUND THEN PERFORM kept.refuse('this is not your team, or not your score'); END IF;
    IF player.is_counted THEN people := 0; END IF;  -- asked again after an answer that was lost

    UPDATE kept.players SET points_given = points_given + points, is_counted = is_counted OR people = 1
    WHERE event = player.event AND name = player.name;
    INSERT INTO kept.teams AS sums VALUES (player.event, player.team, points, people)
    ON CONFLICT (event, team) DO UPDATE SET score = sums.score + points, population = sums.population + people;
END $$;

REVOKE ALL ON ALL FUNCTIONS IN SCHEMA kept, murmelvale FROM PUBLIC;
GRANT USAGE ON SCHEMA murmelvale TO murmelvale_game;
GRANT EXECUTE ON ALL FUNCTIONS IN SCHEMA murmelvale TO murmelvale_game;
ALTER ROLE murmelvale_game SET statement_timeout = '5s';

COMMIT;
