/*
 * Runs oxfmt with the given arguments and passes on its exit status.
 */
import { spawnSync } from 'node:child_process'
import { installPackages } from './setup.mjs'

installPackages()
process.exit(spawnSync('npx', ['oxfmt', ...process.argv.slice(2)], { stdio: 'inherit', shell: process.platform === 'win32' }).status)
