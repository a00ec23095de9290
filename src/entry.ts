import './app/first-calls'

// the rest is fetched meanwhile
void import('./main')
