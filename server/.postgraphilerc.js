// How the gateway runs, in tests as on the server: one question a request, and only the game's own
// (questions.js). The database is named by PGHOST and PGDATABASE.
module.exports = {
    options: {
        plugins: [`${__dirname}/questions.js`],
        schema: ["murmelvale"],
        host: "127.0.0.1",
        dynamicJson: true,
        disableGraphiql: true,
        disableQueryLog: true,
        bodySizeLimit: "3MB",
        retryOnInitFail: true,
    },
};
