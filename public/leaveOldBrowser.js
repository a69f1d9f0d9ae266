// Only browsers that know no modules run this file; the program would never start there.
location.replace('/unsupported.html');
