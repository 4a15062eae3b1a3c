// Lets through the requests that stand in operations/, each asked for by its file's name, and nothing
// else. None is ever logged: players' secrets are in them.
const { readdirSync, readFileSync } = require("fs");

const folder = `${__dirname}/operations`;
const operations = new Map(
    readdirSync(folder).map((file) => [file.replace(".graphql", ""), readFileSync(`${folder}/${file}`, "utf8")]),
);

const refusal = "42501"; // insufficient_privilege, as kept.refuse in setup.sql raises it

module.exports = {
    // A few compressed kilobytes can hold megabytes. The game compresses nothing.
    "postgraphile:http:handler"(request) {
        delete request.headers["content-encoding"];
        return request;
    },
    "postgraphile:httpParamsList"(requests, { httpError }) {
        return requests.map(({ documentId, variables }) => {
            if (!operations.has(documentId)) throw httpError(400, "The game has no such request.");
            return { query: operations.get(documentId), variables };
        });
    },
    // What the database's functions refuse is the player's. Any other failure of the database, such as a
    // full disk, is the operator's: its message may name files.
    "postgraphile:http:end"(answer) {
        const { errors = [] } = answer.result;
        const isFailure = ({ errcode = refusal }) => errcode !== refusal;
        if (answer.statusCode !== 500 && !errors.some(isFailure)) return answer;
        return { statusCode: 500, result: { errors: [{ message: "The server cannot answer now." }] } };
    },
};
