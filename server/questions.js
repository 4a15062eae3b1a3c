// Lets through what stands in operations/, by its file's name, and nothing else. Whatever a player
// sends, neither the question nor the secret in it is printed.
const { readdirSync, readFileSync } = require("fs");

const folder = `${__dirname}/operations`;
const questions = new Map(
    readdirSync(folder).map((file) => [file.replace(".graphql", ""), readFileSync(`${folder}/${file}`, "utf8")]),
);

module.exports = {
    // Unpacked, a few kilobytes can be megabytes. The game packs nothing.
    "postgraphile:http:handler"(request) {
        delete request.headers["content-encoding"];
        return request;
    },
    "postgraphile:httpParamsList"(asked, { httpError }) {
        return asked.map(({ documentId, variables }) => {
            if (!questions.has(documentId)) throw httpError(400, "The game has no such question.");
            return { query: questions.get(documentId), variables };
        });
    },
};
