// How the gateway runs, in tests as on the server: players can ask for what stands in operations/,
// one question a request, and for nothing else. The database is named by PGHOST and PGDATABASE.
module.exports = {
    options: {
        plugins: ["@graphile/persisted-operations"],
        persistedOperationsDirectory: `${__dirname}/operations`,
        schema: ["murmelvale"],
        host: "127.0.0.1",
        dynamicJson: true,
        disableGraphiql: true,
        disableQueryLog: true,
        bodySizeLimit: "5MB",
        retryOnInitFail: true,
    },
};
