// Drives the sending of punches through as many made-up days as wanted: npm run simulate -- --runs 100000
// A day that fails is named by its seed, and replayed with --seed.
import { parseArgs } from "node:util";
import { runnerImport } from "vite";

const { values } = parseArgs({ options: { runs: { type: "string", default: "10000" }, seed: { type: "string" } } });
const { module } = await runnerImport("./src/attendance/outbox/simulation.ts", { logLevel: "warn" });
const first = Number(values.seed ?? 1);
const runs = values.seed ? 1 : Number(values.runs);
let punches = 0;
for (let seed = first; seed < first + runs; seed++) punches += await module.simulate(seed);
console.log(`${runs} days, ${punches} punches: each arrived once, as the right person's.`);
