global using gc;
global using Zelltone;
