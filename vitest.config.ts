import { defineConfig } from 'vitest/config'

// Unit tests stand beside their file and run in plain Node. A test of components asks for its page
// itself, with a first line `// @vitest-environment jsdom`.
export default defineConfig({
  test: {
    include: ['{src,host,service,shared,scripts}/**/*.test.{ts,tsx}'],
    environment: 'node',
  },
})
