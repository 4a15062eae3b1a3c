// How the gateway runs, in tests as on the server. Players can ask for what stands in operations/ and
// for nothing else. The database is named by PGHOST and PGDATABASE.
module.exports = {
    options: {
        plugins: [`${__dirname}/operations.js`],
        schema: ["murmelvale"],
        host: "127.0.0.1",
        dynamicJson: true,
        disableGraphiql: true,
        disableQueryLog: true,
        bodySizeLimit: "3MB",
        retryOnInitFail: true,
        // The player's address, from nginx.
        pgSettings: ({ headers }) => ({ "murmelvale.player": headers["murmelvale-player"] }),
        // Tells a refusal from a failure of the database (operations.js).
        extendedErrors: ["errcode"],
    },
};
